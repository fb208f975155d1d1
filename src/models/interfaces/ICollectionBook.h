#pragma once
// The recipe book, in which the player collects a reward for each product.
#include "core/Kinds.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

struct ICollectionBook : Tracked {
    virtual void ShowNewProduct(GameType /*world*/, int /*seafood*/, int /*level*/) {}
    virtual void OpenAt(SeafoodType) {}  // opens the harbour's book at this seafood's page
    virtual bool HasFinishTutorial() { return true; }
    virtual void AddTutorial() {}
};
