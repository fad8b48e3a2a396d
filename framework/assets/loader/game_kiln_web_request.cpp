/*
 * Runs single uploads and downloads as routines on a scene node of its own, which is made on first
 * use. The public methods start a routine and return at once; the routine waits for the transfer,
 * logs a failure and ends with the callback. Transfers don't wait for each other.
 */
#include "assets/loader/game_kiln_web_request.h"

#include "core/diagnostics/log.h"

using BrindleEngine::LoadCallback;

Ref<GameKilnWebRequest> GameKilnWebRequest::_instance()
{
    if (!instance)
        instance = Node::create("GameKilnWebRequest")->add<GameKilnWebRequest>();
    return instance;
}

void GameKilnWebRequest::DownloadFile(const Text& url, const LoadCallback& loadCompleted,
                                      const Text& soundKey)
{
    startRoutine(_DownloadFile(url, loadCompleted, soundKey));
}

// The parameters are copies, because the routine goes on after the caller's references may have
// ended.
Routine GameKilnWebRequest::_DownloadFile(Text url, LoadCallback loadCompleted, Text soundKey)
{
    // The limit in bytes, because another player has made the file.
    constexpr int64_t longestVoice = 16 << 20;
    // The size limit is 16 << 20, or 16,777,216 bytes.
    const Ref<WebRequest> transfer = WebRequest::get(url, {.seconds = 30, .bytes = longestVoice});
    co_await request(transfer);
    const Text& problem = transfer->transportError();
    if (!problem.empty())
        LoggerHelper::Error("Download Error:" + problem);
    // Only a transport error gives none. A reply with an error status still arrives here as a
    // transfer, so the callback has to check it.
    loadCompleted(problem.empty() ? Value(transfer) : Value(), soundKey);
}

void GameKilnWebRequest::UploadFile(const Text& url, const LoadCallback& loadCompleted, Bytes data)
{
    startRoutine(Upload(url, loadCompleted, std::move(data)));
}

Routine GameKilnWebRequest::Upload(Text url, LoadCallback loadCompleted, Bytes data)
{
    const Ref<WebRequest> transfer = WebRequest::put(url, std::move(data));
    co_await request(transfer);
    const Text problem = transfer->error();
    if (!problem.empty())
        LoggerHelper::Error("Upload Sound!" + problem);
    loadCompleted(problem.empty() ? Value("succeed") : Value(), url);
}
