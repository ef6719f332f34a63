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

/// The library wants to be started once, before any thread uses it.
inline void startCurl()
{
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    static_cast<void>(started);
}

}  // namespace stage
