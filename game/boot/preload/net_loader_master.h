#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

class InterClient;
struct fb_find_wayDB;

namespace BrindleEngine {
enum class WWWEnum;
}

namespace InterSource {

// Loads things before they are needed: some when the client starts, others for each entry into the
// game. Each entry has an object of its own.
class NetLoaderMaster : public Object {
public:
    // These run when the client starts. UPDATE_LOAD_DEP_COMPLETE tells when the login may open.
    static void LoadABDependencyPreAsync();
    static void LoadAudio();

    // derived_lookups.cpp: makes the rows of tables available under the keys that features use.
    static void SetDBGlobalDic();
    static List<Vec2> MakeMapPointList(const Ref<fb_find_wayDB>& row);

    // Loads what the account's first character needs. ENTERGAME tells when the character may enter,
    // unless the connection has ended by then.
    void TheInit();
    void InitOtherJson();
    int32_t MaxOKCount() const;  // how many steps must be done before ENTERGAME

    // file_utilities.cpp: for scripts.
    std::optional<Bytes> GetFileByte(const Text& path);
    void SaveFile(const Text& path, const Bytes& bytes);
    Text Byte2String(const Bytes& bytes);
    Bytes String2Byte(const Text& param);
    bool FileExists(const Text& path);
    void DeleteFile(const Text& path);
    Text AddFileHead(const Text& input);
    Text RemoveFileHead(const Text& input);
    void Load(const Text& url, BrindleEngine::WWWEnum kind, int32_t sourceType,
              const Callback<Value, Value>& callback, bool savefile, bool decode, bool downloadnow,
              const Value& param);
    void ShowError(const Text& desp, const Callback<>& callback);

    // The bundles that others refer to. They lie in the folder AssetsManager::ab_dir.
    static inline List<Text> ABDNames = {"shader_dependency.assetbundle",
                                         "common_dependency.assetbundle"};
    static inline List<Text> ABDPreNames;  // the same for the creation of a character

private:
    static void loadDependencyPreOK(bool success);
    static void LoadBuffPre();

    void LoadUIPre();
    void LoadPreMode();
    void LoadAnimation();
    void LoadAnimationDone();
    void LoadABDependencyPre();
    void loadDependencyOK(bool success);
    void LoadMainCharacterResource();
    void loadok();

    static inline int32_t abdependencyCount = 0;  // how many of ABDNames have answered at the start
    // Only the first entry of a run asks for the dependencies, and waits for them.
    static inline bool mLoaded = false;
    bool mDependencyFirstTime = false;
    Ref<InterClient> connection;
    int32_t mCur = 0;  // how many steps are done
};

}
