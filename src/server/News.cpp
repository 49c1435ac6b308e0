#include "protocol/UserData.h"
#include "server/Subjects.h"
#include "server/World.h"

// What an operator tells all players. Its texts are the game's own, which knows them in every language.
namespace OrdovaServer {
using namespace OrdovaService;

static std::vector<NewsItemData> NewsUntil(Visit &visit) {
    std::vector<NewsItemData> news = visit.TheWorld().Catalogue.News;
    std::erase_if(news, [&](const NewsItemData &item) { return item.InsertDate > visit.Now(); });
    return news;
}

static NewsResponse GetNews(Visit &visit, const NewsRequest &) {
    return {NewsUntil(visit)};
}
static void FillUser(Visit &visit, Account &, UserData &user) {
    user.NewsData = NewsUntil(visit);
}

void OpenNews(Answers &answers) {
    answers.On(Calls::GetNews, &GetNews);
    answers.Fill<UserData>(&FillUser);
}

} // namespace OrdovaServer
