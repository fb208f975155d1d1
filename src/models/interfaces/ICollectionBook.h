#pragma once
// The book in which the player collects a reward for each product, as far as badges and the factory move it.
#include "core/Kinds.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

struct ICollectionBook : Tracked {
    virtual void ShowNewProduct(GameType /*world*/, int /*seafood*/, int /*level*/) {}
    virtual void OpenAt(SeafoodType) {}  // the harbour's book at this page
    virtual bool HasFinishTutorial() { return true; }
    virtual void AddTutorial() {}
};
