#pragma once

#include "engine/names.h"
#include "engine/scene/camera.h"

// Finds the two cameras once, and again if one was destroyed. Returns none while there is no such
// camera.
class CameraManager {
public:
    static Ref<Camera> MainCamera();   // the camera of the world
    static Ref<Camera> QuillCamera();  // the camera of the interface

private:
    static inline Ref<Camera> _mainCamera, _quillCamera;
};
