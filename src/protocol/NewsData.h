#pragma once
#include "foundation/Languages.h"
#include "protocol/Basics.h"
#include <vector>

namespace OrdovaService {

struct NewsItemData {
    std::string Name;               // internal
    std::string Url, AndroidUrl;    // behind the read button; the second is for an app of the device
    std::string Title, Description; // text keys; empty: nothing is shown
    DateTime InsertDate;

    static void List(Engine::RecordFields &fields);
};

struct NewsRequest {
    Ordova::LanguageSetting Language = Ordova::LanguageSetting::English;

    static void List(Engine::RecordFields &fields);
};
struct NewsResponse {
    std::vector<NewsItemData> NewsItems;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
