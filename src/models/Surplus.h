#pragma once
// Cards and pieces that nobody needs any more come as stars, wherever they were won or bought.
class ManagerModel;

namespace Surplus {
constexpr int Stars = 20;                      // for each
int CardsNeeded(const ManagerModel& manager);  // until he has those of all levels
int PiecesNeeded(int building);                // until the house has those of all steps
}  // namespace Surplus
