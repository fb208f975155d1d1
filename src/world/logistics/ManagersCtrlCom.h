#pragma once
// Puts the player's managers to their posts in a chapter, and shows each as soon as he is hired.
#include "engine/scene/Object.h"

class EventArgs;
class ManagerModel;
class ManagerPeopleCom;
enum class eManagerType;

class ManagersCtrlCom : public Component {
    REFLECTED
public:
    using Figures = std::vector<ManagerPeopleCom*>;
    struct Group {
        const char* root = nullptr;  // its children are the posts; a world may lack them
        std::vector<eManagerType> types = {};
    };
    void Init() { InitManagers(), AddEvts(); }
    void InitManagers();
    void AddEvts();  // from now on those who are hired show themselves
    // The posts of each group, in the order of the scene.
    const Figures& carryManager() const { return groups_[0]; }
    const Figures& transportManager() const { return groups_[1]; }
    const Figures& orderManager() const { return groups_[2]; }
    const Figures& higherManager() const { return groups_[3]; }
    const Figures& restaurantCarryManager() const { return groups_[4]; }
    const Figures& SailingManager() const { return groups_[5]; }

    // The rectangle round the marks below a child of this name.
    static Vector4 AreaOf(const GameObject& place, const char* name);

protected:
    virtual std::vector<Group> Groups() const;  // in this order

private:
    void HideManagers(const Figures& peopleComs, const std::vector<ManagerModel*>& managers);
    void OnUnlockManager(const EventArgs& args);
    Figures groups_[6];
};
