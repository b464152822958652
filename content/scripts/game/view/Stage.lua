-- The fighter behind the menus.
Stage = {}

function Stage.show() end
function Stage.hide() end
