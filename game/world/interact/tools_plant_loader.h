#pragma once

#include "engine/names.h"

// Gathers the plant next to the hero, with a bar for the time that it takes.
class ToolsPlantLoader : public Component {
public:
    void StartToCollectPlant();
    void SendCollectMsgToServer();
    void ShowLoadingProcess();
    void StopLoading();

    bool mShowLoading = false;
};
