#pragma once

#include "layout/LoaderLibrary.h"

/// A fresh library for the layouts of the game's screens: the toolkit's widgets and those that screens share.
eng::LoaderLibrary* sharedLoaders();
