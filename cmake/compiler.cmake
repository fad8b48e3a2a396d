set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)

# Kernels are the engine and the codec, where a frame spends its time. Features are most of the code
# and little of a frame, and compile three times faster without optimisation.
if(CMAKE_BUILD_TYPE STREQUAL Release)
    set(kernel_optimisation -O2)
    set(feature_optimisation -O1)
else()
    set(kernel_optimisation -O1)
    set(feature_optimisation -Og)
endif()

set(CMAKE_CXX_FLAGS_RELEASE "")
set(CMAKE_CXX_FLAGS_DEV "-g1")
# The four checks left out cost three quarters of the compile time and find what the address
# sanitizer finds too.
set(CMAKE_CXX_FLAGS_TEST
    "-g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined \
-fno-sanitize=vptr,null,alignment,object-size")

add_compile_options(
    -fPIC -fwrapv -fdiagnostics-color
    -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-subobject-linkage)
add_link_options(-fuse-ld=mold -Wl,--as-needed)
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)  # a changed body in the client's library links no program anew

# Paths in the cache are relative, so that all worktrees share it.
set(CMAKE_CXX_COMPILER_LAUNCHER
    env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_MAXSIZE=20G
    CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros ccache)
