#pragma once

#include <string>

/// An MP3 file of silence.
inline std::string silence(double seconds) {
    std::string frame("\xff\xfb\x90\x00", 4);
    frame.resize(417);
    std::string file;
    for (int i = 0; i < seconds * 44100 / 1152; ++i) file += frame;
    return file;
}
