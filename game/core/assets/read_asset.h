#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Drevan {

// The text of a file of the app package, found without regard to upper and lower case; none when it isn't there.
std::optional<std::string> ReadAsset(std::string_view path, std::string_view ending);

}  // namespace Drevan
