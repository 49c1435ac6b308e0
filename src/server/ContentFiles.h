#pragma once
#include "server/Http.h"

namespace OrdovaServer {

// The content host: hands out pictures and lists from content/server/. What isn't there is a 404.
HttpReply ContentFile(const std::string &path);

// Of what lies below assetbundles/ and images/. Another one when any file there changes: games keep what they
// fetched.
int BundleVersion();

} // namespace OrdovaServer
