#pragma once

namespace Drevan {

// There isn't enough of that currency; the way to the shop.
void TellTooLittle(int moneyType);

}  // namespace Drevan
