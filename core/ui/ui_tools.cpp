#include "core/ui/ui_tools.h"

const Ref<Material>& UITools::Gray() {
    static const Ref<Material> material = make<Material>("UI/GrayScale");
    return material;
}
const Ref<Material>& UITools::Gray_AlphaSplit() {
    static const Ref<Material> material = make<Material>("UI/GrayScaleSplitAlpha");
    return material;
}
