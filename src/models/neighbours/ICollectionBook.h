#pragma once
// The recipe book, as far as badges and the factory move it.
#include "framework/AppStatic.h"
#include "models/neighbours/Neighbour.h"

// The book in which the player collects a reward for each product. Its pages are his records; without the book no product
// is announced, so that none is missed when it comes.
struct ICollectionBook : Tracked {
    virtual bool IsThere() { return false; }
    virtual void ShowNewProduct(GameType /*world*/, int /*seafood*/, int /*level*/) {}
    virtual bool HasFinishTutorial() { return true; }
    virtual void AddTutorial() {}
};
