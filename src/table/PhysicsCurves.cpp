#include "table/PhysicsCurves.h"

namespace Ordova {
PhysicsCurves::PhysicsCurves() : TableCurves(TableData::Of(GameType::Carom).Curves) {}
} // namespace Ordova
