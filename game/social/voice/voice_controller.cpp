#include "social/voice/voice_controller.h"

#include "core/helpers/file_helper.h"
#include "core/diagnostics/log.h"

void VoiceController::DeleteAllSoundFile()
{
    LoggerHelper::Debug("开始删除语音文件！");
    for (const Text& path : std::exchange(soundFiles, {}))
        FileHelper::DeleteFile(path);
    LoggerHelper::Debug("完成删除语音文件！");
}
