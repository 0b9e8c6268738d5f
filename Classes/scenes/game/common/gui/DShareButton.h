#pragma once

#include "components/DButton.h"

/// Shares what the screen shows.
class DShareButton : public DButton {
public:
    static DShareButton* create() { return eng::create<DShareButton>(); }
};

using DShareButtonLoader = eng::LoaderOf<DShareButton>;
