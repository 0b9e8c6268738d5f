#pragma once

#include <string_view>

/// What comes of it when the server gets a request twice, because its answer was lost.
enum class Repetition {
    /// It only reads.
    Harmless,
    /// Nothing more is done, but what the first answer brought does not come again.
    Settled,
    /// The deed is done, and paid for, once more.
    Doubled,
};

/// `request` is named "Module_action". One that is not known counts as a deed.
Repetition repetitionOf(std::string_view request);
