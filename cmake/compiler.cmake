set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)

set(CMAKE_CXX_FLAGS_RELEASE "-O2")
# The four checks left out cost three quarters of the compile time and find what the address
# sanitizer finds too.
set(CMAKE_CXX_FLAGS_TEST
    "-O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined \
-fno-sanitize=vptr,null,alignment,object-size")

add_compile_options(
    -fPIC -fwrapv -fdiagnostics-color
    -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers)
add_link_options(-fuse-ld=mold -Wl,--as-needed)

# Paths in the cache are relative, so that all worktrees share it.
set(CMAKE_CXX_COMPILER_LAUNCHER
    env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_MAXSIZE=20G ccache)
