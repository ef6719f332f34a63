#include "outside_bytes.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    takeOutsideBytes({reinterpret_cast<const char*>(bytes), size});
    return 0;
}
