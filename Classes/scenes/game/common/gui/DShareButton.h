#pragma once

#include "components/DButton.h"

/// A button for sharing, with a mark while that still earns today's reward. Its owner says what it does.
class DShareButton : public DButton {
public:
    void onEnter() override;

    eng::Node* getAwardMark() const { return m_pAward; }

private:
    void updateView();

    eng::Member<eng::Node> m_pAward{this, "m_pAward"};
};

using DShareButtonLoader = eng::LoaderOf<DShareButton>;
