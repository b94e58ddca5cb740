/*
 * Writes factor * m_AtEnd to one material property: for an end value of 10, factor 0.5 gives 5.
 */
#include "display/effects/MaterialTween.h"

#include "display/effects/MaterialOf.h"

void MaterialTween::Enabled() {
    if (!dissMaterial) dissMaterial = SharedMaterialOf(*this);
    if (dissMaterial) ResetToBeginning();
}

void MaterialTween::OnUpdate(float factor, bool /*isFinished*/) {
    if (dissMaterial) dissMaterial->Set(m_Property, factor * m_AtEnd);
}
