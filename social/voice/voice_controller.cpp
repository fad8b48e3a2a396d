/*
 * Deletes each listed sound file from disk, having emptied the list before the first deletion.
 */
#include "social/voice/voice_controller.h"

#include "core/file_helper.h"
#include "core/log.h"

void VoiceController::DeleteAllSoundFile()
{
    LoggerHelper::Debug("开始删除语音文件！");
    for (const Text& path : std::exchange(soundFiles, {}))
        FileHelper::DeleteFile(path);
    LoggerHelper::Debug("完成删除语音文件！");
}
