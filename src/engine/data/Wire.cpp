#include "engine/data/Wire.h"

#include <cstring>

namespace {
using K = FieldType::Kind;
enum Form : uint32_t { Varint = 0, Fixed64 = 1, Length = 2, Fixed32 = 5 };

// ---- writing
void PutVarint(std::string& out, uint64_t value) {
    for (; value >= 0x80; value >>= 7) out += char(value | 0x80);
    out += char(value);
}
void PutBytes(std::string& out, std::string_view bytes) {
    PutVarint(out, bytes.size());
    out += bytes;
}
void PutKey(std::string& out, uint32_t number, Form form) { PutVarint(out, number << 3 | form); }

void PutNumber(std::string& out, const FieldType& type, const void* value) {
    switch (type.kind) {
        case K::Bool: return PutVarint(out, *static_cast<const bool*>(value));
        case K::Int: return PutVarint(out, uint64_t(int64_t(*static_cast<const int*>(value))));
        case K::Long: return PutVarint(out, uint64_t(*static_cast<const int64_t*>(value)));
        default: out.append(static_cast<const char*>(value), type.size);  // floats, with the lowest byte first
    }
}
bool IsNumber(K kind) { return kind == K::Bool || kind == K::Int || kind == K::Long || kind == K::Float || kind == K::Double; }
Form FormOf(K kind) { return kind == K::Float ? Fixed32 : kind == K::Double ? Fixed64 : IsNumber(kind) ? Varint : Length; }

void Put(std::string& out, uint32_t number, const FieldType& type, const void* value, bool inList) {
    if (type.kind == K::List) {
        const FieldType& element = *type.element();
        size_t count = type.count(value);
        if (count == 0) return;
        std::string packed;
        for (size_t i = 0; i < count; ++i) {
            const void* entry = type.at(const_cast<void*>(value), i);
            if (IsNumber(element.kind)) PutNumber(packed, element, entry);
            else Put(out, number, element, entry, true);
        }
        if (packed.empty()) return;
        PutKey(out, number, Length);
        return PutBytes(out, packed);
    }
    std::string bytes;
    if (IsNumber(type.kind)) PutNumber(bytes, type, value);
    else if (type.kind == K::Text) bytes = *static_cast<const std::string*>(value);
    else if (type.kind == K::Record) bytes = Wire::Write(type.record(), value);
    else throw std::logic_error("the wire format can't contain a field of this kind");
    if (!inList && bytes.find_first_not_of('\0') == std::string::npos) return;  // leave out fields that are zero or empty
    PutKey(out, number, FormOf(type.kind));
    if (IsNumber(type.kind)) out += bytes;
    else PutBytes(out, bytes);
}

// ---- reading
struct WireReader {
    std::string_view left;
    bool failed = false;

    uint64_t TakeVarint() {
        uint64_t value = 0;
        for (int shift = 0; shift < 70 && !left.empty(); shift += 7) {
            uint8_t byte = uint8_t(left.front());
            left.remove_prefix(1);
            if (shift < 64) value |= uint64_t(byte & 0x7f) << shift;
            if (!(byte & 0x80)) return value;
        }
        failed = true;
        return 0;
    }
    std::string_view Take(uint64_t count) {
        if (count > left.size()) {
            failed = true;
            return {};
        }
        std::string_view bytes = left.substr(0, size_t(count));
        left.remove_prefix(size_t(count));
        return bytes;
    }
    void TakeNumber(const FieldType& type, void* value) {
        if (FormOf(type.kind) == Varint) {
            uint64_t number = TakeVarint();
            if (type.kind == K::Bool) *static_cast<bool*>(value) = number != 0;
            else if (type.kind == K::Int) *static_cast<int*>(value) = int(uint32_t(number));
            else *static_cast<int64_t*>(value) = int64_t(number);
        } else if (std::string_view bytes = Take(type.size); !failed) {
            std::memcpy(value, bytes.data(), type.size);
        }
    }
    void Skip(uint32_t form) {
        if (form == Varint) TakeVarint();
        else if (form == Fixed64) Take(8);
        else if (form == Fixed32) Take(4);
        else if (form == Length) Take(TakeVarint());
        else failed = true;
    }
};

// Reads a packed list of numbers. Count them first, so that the list grows only once.
bool TakeNumbers(const FieldType& list, void* value, std::string_view packed) {
    const FieldType& element = *list.element();
    auto endsNumber = [](char byte) { return !(byte & 0x80); };
    size_t at = list.count(value);
    const size_t end = at + (FormOf(element.kind) == Varint ? size_t(std::ranges::count_if(packed, endsNumber)) : packed.size() / element.size);
    list.resize(value, end);
    WireReader reader{packed};
    while (at < end && !reader.failed) reader.TakeNumber(element, list.at(value, at++));
    return !reader.failed && reader.left.empty();
}

void* NewEntry(const FieldType& list, void* value) {
    size_t count = list.count(value);
    list.resize(value, count + 1);
    return list.at(value, count);
}
}  // namespace

std::string Wire::Write(const FieldTable& table, const void* record) {
    std::string out;
    for (size_t i = 0; i < table.fields.size(); ++i) Put(out, uint32_t(i + 1), *table.fields[i].type, table.fields[i].In(record), false);
    return out;
}

bool Wire::Read(const FieldTable& table, void* record, std::string_view bytes) {
    WireReader reader{bytes};
    while (!reader.left.empty() && !reader.failed) {
        uint64_t key = reader.TakeVarint();
        uint64_t number = key >> 3;
        uint32_t form = uint32_t(key & 7);
        if (reader.failed || number == 0) return false;
        if (number > table.fields.size()) {
            reader.Skip(form);
            continue;
        }
        const Field& field = table.fields[size_t(number - 1)];
        const FieldType* type = field.type;
        void* value = field.In(record);
        if (type->kind == K::List) {
            const FieldType& element = *type->element();
            if (IsNumber(element.kind) && form == Length) {
                if (!TakeNumbers(*type, value, reader.Take(reader.TakeVarint()))) return false;
                continue;
            }
            if (form != FormOf(element.kind)) {
                reader.Skip(form);
                continue;
            }
            value = NewEntry(*type, value);
            type = &element;
        }
        if (form != FormOf(type->kind)) {
            reader.Skip(form);
        } else if (IsNumber(type->kind)) {
            reader.TakeNumber(*type, value);
        } else {
            std::string_view text = reader.Take(reader.TakeVarint());
            if (type->kind == K::Text) *static_cast<std::string*>(value) = text;
            else if (type->kind == K::Record && !Read(type->record(), value, text)) return false;
        }
    }
    return !reader.failed;
}
