#include "protocol/NewsData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void NewsItemData::List(Engine::RecordFields &fields) {
    using R = NewsItemData;
    fields.Add<&R::Name, &R::Url, &R::AndroidUrl, &R::Title, &R::Description, &R::InsertDate>();
}

void NewsRequest::List(Engine::RecordFields &fields) {
    fields.Add<&NewsRequest::Language>();
}

void NewsResponse::List(Engine::RecordFields &fields) {
    fields.Add<&NewsResponse::NewsItems>();
}

} // namespace OrdovaService
