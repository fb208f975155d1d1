#pragma once
// How many fingers touch the screen now. Whoever drags with one can let go when a second comes.
namespace Pointers {
int Count();
}
