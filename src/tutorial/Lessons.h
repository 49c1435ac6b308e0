#pragma once

namespace Ordova {

void InstallLessons(); // matches of the kind Tutorial are lessons from now on

} // namespace Ordova
