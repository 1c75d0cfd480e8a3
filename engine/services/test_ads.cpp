#include "engine/services/test_ads.h"

#include "engine/services/mailbox.h"

namespace Engine {

void TestAds::Start(const Setup&, std::function<void(bool)> done) { mailbox.Reply(std::move(done), hasAds); }

void TestAds::Load(const std::string& unit, std::function<void(bool)> done) {
  mailbox.Post([this, unit, done = std::move(done)] {
    if (hasAds) ready.insert(unit);
    if (done) done(hasAds);
  });
}

void TestAds::Show(const std::string& unit, const std::string& placement, std::function<void(End)> done) {
  if (!ready.erase(unit)) return mailbox.Reply(std::move(done), End::Failed);
  auto answer = OneAnswer<End>(mailbox, std::move(done), End::Closed);
  mailbox.Post([this, placement, answer = std::move(answer)] {
    if (revenue > 0 && onPaid) onPaid(revenue, placement);
    if (show) {
      show(placement, seconds, answer);
    } else {
      mailbox.Post([answer, end = end] { answer(end); }, seconds);
    }
  });
}

}  // namespace Engine
