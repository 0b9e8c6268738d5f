#pragma once

#include "SPArmature.h"
#include "components/DLayerModal.h"

/// Shows the "loading" animation and keeps every touch from the screen while requests run.
class BusyLayer : public DLayerModal {
public:
    bool init() override;

    /// Each call is undone by one of the other.
    void showBusy();
    void hideBusy();
    uint16_t getBusyCount() const { return m_busyCount; }

private:
    void updateBusyLayer();

    uint16_t m_busyCount = 0;
    eng::Ref<sp::Armature> m_loading;
};
