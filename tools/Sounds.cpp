/*
 * Computes a row of notes as samples and packs them as a WAV file. synthesise starts each note one
 * step after the last, and play adds it to a shared buffer, so notes that ring longer than a step
 * overlap. toWav then applies the volume and limits the sum to 16 bits.
 */
#include "Sounds.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "Mistakes.h"

namespace {

constexpr int kRate = 22050;
constexpr float kAttackSeconds = 0.004f, kLongestSeconds = 10;

/// Of a note like "A4" or "F#5"; 0 for anything else.
float frequencyOf(std::string_view note) {
    // The position is the number of semitones above C; dots stand for the black keys.
    size_t step = std::string_view("C.D.EF.G.A.B").find(note[0]);
    bool sharp = note.size() == 3 && note[1] == '#';
    // "A44" fails by its size, "A#" by the missing digit, and a dot would otherwise be found as a
    // step.
    if (step == note.npos || note[0] == '.' || note.size() != 2u + sharp ||
        !std::isdigit(uint8_t(note.back())))
        return 0;
    // A4 gives 9 - 9 + 0 = 0 and thus 440 Hz; F#5 gives 5 + 1 - 9 + 12 = 9, about 740 Hz.
    int fromA4 = int(step) + sharp - 9 + 12 * (note.back() - '4');
    return 440 * std::exp2(float(fromA4) / 12);
}

// Sine waves at multiples of the note's frequency, plus noise. An overtone left empty has strength
// 0 and is silent.
struct Voice {
    std::string_view name;
    struct Overtone {
        float multiple, strength;
    } overtones[3];
    float noise;
};
constexpr Voice kVoices[] = {
    {"bell", {{1, 0.7f}, {2.76f, 0.2f}, {5.4f, 0.1f}}, 0},
    {"pluck", {{1, 0.6f}, {2, 0.25f}, {3, 0.15f}}, 0},
    {"drum", {{1, 0.7f}, {1.6f, 0.15f}, {}}, 0.4f},
    {"noise", {}, 1.6f},
};

/// `slide` is how many octaves the note rises while it rings.
void play(const Voice& voice, float frequency, float slide, float* samples, size_t count) {
    // Starts from the same seed each time, so the same source gives the same noise.
    std::minstd_rand random;
    float phase = 0, hiss = 0;
    for (size_t i = 0; i < count; ++i) {
        float part = float(i) / float(count);
        float step = 2 * std::numbers::pi_v<float> * frequency * std::exp2(slide * part) / kRate;
        // Summed up instead of computed from `i`, since the frequency changes with `slide` and the
        // wave must not jump.
        phase += step;
        // The higher the note, the brighter its noise.
        hiss += std::min(step, 1.f) * (float(random() % 2001) / 1000 - 1 - hiss);
        float value = voice.noise * hiss;
        for (auto [multiple, strength] : voice.overtones) value += strength * std::sin(phase * multiple);
        // Rises over the first 88 samples to avoid a click, then fades to 0; halfway an eighth is
        // left.
        samples[i] += value * std::min(1.f, float(i) / (kAttackSeconds * kRate)) * std::pow(1 - part, 3.f);
    }
}

std::string toWav(const std::vector<float>& samples, float volume) {
    std::string file;
    auto put = [&](size_t number, int bytes) {
        // Lowest byte first, as WAV wants it.
        for (int i = 0; i < bytes; ++i) file += char(number >> 8 * i);
    };
    file += "RIFF";
    // The size of all that follows this field: 36 more bytes of header and two for each sample.
    put(36 + 2 * samples.size(), 4);
    file += "WAVEfmt ";
    // Plain samples, one channel, 16 bits.
    for (auto [number, bytes] :
         {std::pair(16, 4), {1, 2}, {1, 2}, {kRate, 4}, {2 * kRate, 4}, {2, 2}, {16, 2}})
        put(size_t(number), bytes);
    file += "data";
    put(2 * samples.size(), 4);
    // The curve of tanh stays within 1 however many notes overlap, so the 16 bits cannot overflow.
    for (float sample : samples) put(uint16_t(int16_t(std::tanh(sample * volume) * 32767)), 2);
    return file;
}

}  // namespace

std::string synthesise(const Element& sound, Mistakes& mistakes) {
    auto notes = wordsOf(sound.text("notes"));
    auto voice = std::ranges::find(kVoices, sound.text("voice", "pluck"), &Voice::name);
    if (notes.empty() || voice == std::end(kVoices)) {
        mistakes.add(sound.line, "a sound needs notes and a known voice");
        return "";
    }
    auto length = [&](const char* name, float standard) {
        return size_t(std::clamp(sound.number(name, standard), 0.f, kLongestSeconds) * kRate);
    };
    size_t step = length("step", 0.08f), ring = length("ring", 0.3f);
    // Room for the last note to ring out: three notes at the standard lengths take 2 * 1764 + 6615
    // samples. `notes` is not empty here, so the subtraction cannot wrap.
    std::vector<float> samples(step * (notes.size() - 1) + ring);
    for (size_t i = 0; i < notes.size(); ++i) {
        // A rest takes up its step without a sound.
        if (notes[i] == "-") continue;
        float frequency = frequencyOf(notes[i]);
        if (frequency == 0) mistakes.add(sound.line, "no note: " + notes[i]);
        play(*voice, frequency, sound.number("slide"), samples.data() + i * step, ring);
    }
    return toWav(samples, sound.number("volume", 0.5f));
}
