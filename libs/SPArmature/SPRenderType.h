#pragma once

namespace sp {

/// Where the displays of an armature's bones stand, and what decides which of them is in front.
enum RENDER_TYPE : int {
    ZORDER,             ///< in a plain node, by z order
    BATCHNODE_ZORDER,   ///< in a batch node of the armature's own, by z order
    BATCHNODE_VERTEXZ,  ///< in the batch node that the present layer shares out, by depth test
    RENDER_MAX,         ///< nowhere: sprites are not drawn
};

}  // namespace sp
