#pragma once

#include <string>

namespace Drevan {

class ContentCheck;

// In every language there is, or in one of them, all texts have room on their screens and lie over nothing.
void CheckScreenTexts(ContentCheck& check, const std::string& only = {});

}  // namespace Drevan
