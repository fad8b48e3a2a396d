#pragma once

// Of the play across servers, so far only what scripts say of the player's place.
class QuitServerData {
public:
    static inline bool mIsInSelfServer = false;
};
