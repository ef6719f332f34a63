#include "stage/memory.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace stage {

void returnLargeMemory()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
#endif
}

void returnScatteredMemory()
{
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace stage
