#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/TableData.h"

namespace Ordova {

// The curves in force in a match, on the game manager's scene object. They start as content/tables has them.
class PhysicsCurves : public VantikBehaviour, public TableCurves {
public:
    PhysicsCurves();
};

} // namespace Ordova
