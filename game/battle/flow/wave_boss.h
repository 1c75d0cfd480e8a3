#pragma once

namespace Drevan {

// A boss that fights in phases, which begin with certain waves. Enemies are this as well.
class WaveBoss {
 public:
  virtual ~WaveBoss() = default;
  virtual bool IsInFirstPhase() const = 0;
  virtual void PhaseChangeHandle(int wave) = 0;  // as the player counts them
};

}  // namespace Drevan
