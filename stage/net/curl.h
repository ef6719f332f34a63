// What the two users of libcurl share.
#pragma once
#include <curl/curl.h>
#include <memory>

namespace stage {

template <auto Free> struct FreedBy {
    void operator()(auto* handle) const { Free(handle); }
};
using CurlEasy = std::unique_ptr<CURL, FreedBy<curl_easy_cleanup>>;
using CurlMulti = std::unique_ptr<CURLM, FreedBy<curl_multi_cleanup>>;
using CurlUrl = std::unique_ptr<CURLU, FreedBy<curl_url_cleanup>>;

inline CurlMulti openMulti()
{
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);  // once, before any thread uses the library
    static_cast<void>(started);
    CurlMulti multi(curl_multi_init());
#if LIBCURL_VERSION_NUM >= 0x081400
    curl_multi_setopt(multi.get(), CURLMOPT_QUICK_EXIT, 1L);  // to earlier ones each transfer says so
#endif
    return multi;
}

}  // namespace stage
