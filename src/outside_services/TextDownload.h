#pragma once

namespace Ordova {
class WebApiConnection;

// From now on, texts that were changed since this version came out are fetched from the content host at each
// login, and shown at once: JSON, by the languages' names, with lines as in content/texts.
void DownloadTexts(WebApiConnection &connection);

} // namespace Ordova
