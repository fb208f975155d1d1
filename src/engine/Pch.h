#pragma once
// The precompiled header: what nearly every file needs. Keep it light: templates that its inline functions use are compiled again in every
// file, needed or not. <chrono>, <filesystem> and <thread> would slow down every file.
#include <algorithm>
#include <array>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <exception>
#include <fstream>
#include <functional>
#include <initializer_list>
#include <limits>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <set>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/core.h>

#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/Math.h"
#include "engine/data/Fields.h"
#include "engine/data/Json.h"
#include "engine/data/TypeName.h"
#include "engine/numbers/BigInteger.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/DateTime.h"
#include "engine/time/Routine.h"
