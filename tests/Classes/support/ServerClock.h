#pragma once

#include <string>

class Stage;

/// The clock of the server and of the device, which stand in tests until they are moved.
namespace ServerClock {

void set(unsigned seconds);
/// Any thread may ask.
unsigned now();
/// Moves the clocks on and runs frames for that long: one for each tenth of a second, but no more than 100.
void pass(Stage& stage, double seconds);
/// The device's clock runs again.
void release();
/// The text of an answer that is given now.
std::string answer(const std::string& code, const std::string& data);

}  // namespace ServerClock
