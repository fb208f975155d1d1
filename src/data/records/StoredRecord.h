#pragma once
// A record that lives with the player's others: loaded at start, saved every few seconds, begun anew with a new game, and
// carried by the cloud save. It joins by one line in its model's .cpp:
//
//     static const StoredRecord<PierInfo> pierRecord;
//     int PierModel::Level() { return pierRecord.Live().level; }  // shared by all, changed in place
//
// Don't keep what Live() returns: a cloud save puts another record in its place.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/records/SaveManager.h"
#include "engine/Context.h"
#include "engine/scene/Ref.h"
#include "framework/Mgr.h"

class StoredRecordBase {
public:
    const std::string name;   // in the cloud save; as the class, but for the small first letter
    const bool isProgress;    // begins anew with a new game, and is saved with every PlayerModel::Save(); others stay
    static std::vector<const StoredRecordBase*> All();  // tutorials first, since the player's model asks them

    virtual void Load() const = 0;   // from the store, for the next Use
    virtual void Use() const = 0;    // what was loaded takes its place; a model over it is made anew
    virtual void Save() const = 0;   // nothing before there is one
    virtual void Begin() const = 0;  // stores the start values
    virtual std::string Write() const = 0;
    // Checks a text. The function it returns puts the record in place, or with false the one from before; none when the text
    // can't be read.
    virtual std::function<void(bool)> Read(const std::string& json, std::string& error) const = 0;
    // The same for a cloud save from before there was such a record; none: it stays as this device has it.
    virtual std::function<void(bool)> ReadOlder() const { return {}; }

protected:
    StoredRecordBase(std::string_view className, bool isProgress);
    ~StoredRecordBase();
    [[noreturn]] void Missing() const;
};

template <class T>
class StoredRecord : public StoredRecordBase {
public:
    using Info = std::shared_ptr<T>;
    // `use` makes the model over a record that takes its place, if one must be made.
    explicit StoredRecord(void (*use)(Info) = nullptr, bool isProgress = true) : StoredRecordBase(TypeName<T>(), isProgress), use_(use) {}

    T& Live() const { return Get() ? *Get() : (Missing(), *Get()); }
    const Info& Get() const { return Place().live; }  // none before start-up has loaded it
    void Set(Info info) const {
        Place().live = info;
        if (use_) use_(std::move(info));
    }

    void Load() const override { Place().next = std::make_shared<T>(Mgr::saveMgr()->Load<T>()); }
    void Use() const override { Set(std::exchange(Place().next, nullptr)); }
    void Save() const override {
        if (Get() && Mgr::saveMgr()) Mgr::saveMgr()->Save(*Get());
    }
    void Begin() const override {
        T fresh;
        fresh.InitDefault();
        Mgr::saveMgr()->Save(fresh);
    }
    std::string Write() const override { return JsonFields::Write(Live()); }
    std::function<void(bool)> Read(const std::string& json, std::string& error) const override {
        auto next = std::make_shared<T>();
        if (!JsonFields::Read(*next, json, error)) return {};
        if constexpr (requires { next->WhatIsMissing(); })  // names what a readable record must have and hasn't
            if (!(error = next->WhatIsMissing()).empty()) return {};
        return [this, next, before = Get()](bool isNew) { Set(isNew ? next : before); };
    }

private:
    struct Held {
        Info live, next;
    };
    static Held& Place() { return Context::Of<Held>(); }
    void (*use_)(Info);
};
