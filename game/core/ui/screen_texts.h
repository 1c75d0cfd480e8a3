#pragma once

namespace Drevan {

class ContentCheck;

// In every language there is, all texts have room on their screens.
void CheckScreenTexts(ContentCheck& check);

}  // namespace Drevan
