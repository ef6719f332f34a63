// Every library's memory is taken here, too. How much the system's own library keeps for later shows in what is resident.
#include <cerrno>
#include <malloc.h>

#include "gauge.h"
#include "test_app.h"

using namespace gauge;

namespace {

void count(long bytes)
{
    if (ServersTurn::now()) served += bytes;
    const long now = held += bytes;
    for (long before = most; now > before && !most.compare_exchange_weak(before, now);) {}
}

void* taken(void* block)
{
    count(long(malloc_usable_size(block)));
    return block;
}

}  // namespace

extern "C" {
void* __libc_malloc(std::size_t size);
void* __libc_calloc(std::size_t count, std::size_t size);
void* __libc_realloc(void* block, std::size_t size);
void* __libc_memalign(std::size_t alignment, std::size_t size);
void __libc_free(void* block);
void* malloc(std::size_t size) { return taken(__libc_malloc(size)); }
void* calloc(std::size_t count, std::size_t size) { return taken(__libc_calloc(count, size)); }
void* realloc(void* block, std::size_t size)
{
    const long before = long(malloc_usable_size(block));
    void* made = __libc_realloc(block, size);
    if (made || size == 0) count(-before);
    return taken(made);
}
void* memalign(std::size_t alignment, std::size_t size) { return taken(__libc_memalign(alignment, size)); }
void* aligned_alloc(std::size_t alignment, std::size_t size) { return memalign(alignment, size); }
int posix_memalign(void** block, std::size_t alignment, std::size_t size) { return *block = memalign(alignment, size), *block ? 0 : ENOMEM; }
void free(void* block)
{
    count(-long(malloc_usable_size(block)));
    __libc_free(block);
}
}
