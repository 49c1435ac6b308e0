#pragma once

namespace Ordova {
class WebApiConnection;

void AddEconomyServices(WebApiConnection &connection); // those that are there for the whole run, beside it

} // namespace Ordova
