#pragma once

#include <functional>
#include <string>

class Stage;

/// The clocks of the server and of the device, which stand in tests until they are moved. The device's is
/// 0.7 seconds ahead.
namespace ServerClock {

/// Wednesday, 15 November 2023, 12:00 in the tests' time zone, UTC.
constexpr unsigned kNoon = 1'700'049'600;

/// Stops both clocks at that time.
void hold(unsigned seconds);
/// The same, and the game is told, as by an answer.
void set(unsigned seconds);
/// Any thread may ask.
unsigned now();
void advance(double seconds);
/// Moves the clocks on and runs frames for that long: one for each tenth of a second, but no more than 100.
/// They stand while `afterFrame` runs.
void pass(Stage& stage, double seconds, const std::function<void()>& afterFrame = nullptr);
/// The device's clock runs again.
void release();
/// The text of an answer that is given now.
std::string answer(const std::string& code, const std::string& data);

}  // namespace ServerClock
