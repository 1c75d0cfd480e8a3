#include "engine/services/mailbox.h"

namespace Engine {

TEST(Mailbox, DeliversInOrderAndNeverInsideTheCall) {
  std::string order;
  Mailbox mailbox;
  mailbox.Post([&] { order += 'c'; }, 1);
  mailbox.Post([&] {
    order += 'a';
    mailbox.Post([&] { order += 'd'; });
    throw std::runtime_error("a listener's fault");
  });
  mailbox.Post([&] { order += 'b'; });
  EXPECT_EQ(order, "");
  mailbox.Deliver(0.5);
  EXPECT_EQ(order, "ab");
  mailbox.Deliver(0);
  EXPECT_EQ(order, "abd");
  mailbox.Deliver(0.5);
  EXPECT_EQ(order, "abdc");
}

TEST(Mailbox, ARequestHasOneAnswerWhateverHappens) {
  std::vector<int> answers;
  auto keep = [&](int answer) { answers.push_back(answer); };
  Mailbox mailbox;
  auto twice = OneAnswer<int>(mailbox, keep, -1);
  auto copy = twice;
  twice(1), copy(2);
  OneAnswer<int>(mailbox, keep, -2);
  OneAnswer<int>(mailbox, nullptr, -3)(4);
  EXPECT_TRUE(answers.empty());
  mailbox.Deliver(0);
  twice = copy = nullptr;
  mailbox.Deliver(0);
  EXPECT_EQ(answers, (std::vector<int>{1, -2}));
  mailbox.Post([left = OneAnswer<int>(mailbox, keep, -4)] {});
}

}  // namespace Engine
