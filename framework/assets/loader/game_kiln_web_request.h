#pragma once

#include "assets/loader/load_info.h"

// Single transfers beside the loader's queues, such as the chat's voice messages.
class GameKilnWebRequest : public Component {
public:
    static Ref<GameKilnWebRequest> _instance();  // made on first use

    // The callback gets the Ref<WebRequest> that holds the reply, whatever its status, or none if
    // no reply came; and the key.
    void DownloadFile(const Text& url, const BrindleEngine::LoadCallback& loadCompleted,
                      const Text& soundKey);
    // The callback gets "succeed" or none, and the address.
    void UploadFile(const Text& url, const BrindleEngine::LoadCallback& loadCompleted, Bytes data);

private:
    Routine _DownloadFile(Text url, BrindleEngine::LoadCallback loadCompleted, Text soundKey);
    Routine Upload(Text url, BrindleEngine::LoadCallback loadCompleted, Bytes data);

    static inline Ref<GameKilnWebRequest> instance;
};
