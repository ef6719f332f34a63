#include "stage/memory.h"

#include <cstdlib>  // says whether this is glibc
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace stage {

void reuseMemory()
{
#ifdef __GLIBC__
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 24 << 20);
#endif
}

void returnScatteredMemory()
{
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace stage
