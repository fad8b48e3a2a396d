/*
 * Looks up a camera by tag or by path and caches it; a failed search caches nothing, so the next
 * call searches again.
 */
#include "world/camera/camera_manager.h"

static Ref<Camera> cameraOn(const Ref<Node>& node)
{
    return node ? node->component<Camera>() : nullptr;
}

Ref<Camera> CameraManager::MainCamera()
{
    if (!_mainCamera)
        _mainCamera = cameraOn(findTagged("MainCamera"));
    return _mainCamera;
}

Ref<Camera> CameraManager::QuillCamera()
{
    if (!_quillCamera)
        _quillCamera = cameraOn(findNode("UI/Camera"));
    return _quillCamera;
}
