#pragma once

#include "engine/names.h"
#include "engine/scene/camera.h"

// Finds the two cameras once, and again when one was destroyed. None while there is none.
class CameraManager {
public:
    static Ref<Camera> MainCamera();   // of the world
    static Ref<Camera> QuillCamera();  // of the interface

private:
    static inline Ref<Camera> _mainCamera, _quillCamera;
};
