#include "match/V2EightballReposition.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"

namespace Ordova {
inline namespace UI {

void V2EightballReposition::SelectBreakArea() {
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    const double end = table.Length / 2 - Radius(), side = table.Width / 2 - Radius();
    const double headString = -table.Length / 4;
    SelectArea({{-end, -side}, {headString, side}}, {headString, Radius(), 0}, true);
}

void V2EightballReposition::SelectFreeArea() {
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    const double end = table.Length / 2 - Radius(), side = table.Width / 2 - Radius();
    SelectArea({{-end, -side}, {end, side}}, {0, Radius(), 0}, false);
}

} // namespace UI
} // namespace Ordova
