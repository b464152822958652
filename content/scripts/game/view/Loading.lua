local Base = require "view/Base"

-- What a player sees while a map loads, and while it is put away.
local Loading = Base.new("Loading", "top")

local FIRST_TIP, TIPS, TIP_SECONDS = 12170, 6, 6

function Loading:shown()
    local data = BattleData.Instance
    local mode, map = ExcelData.Match[data.ModeID], ExcelData.Map[data.SceneID]
    self:write("map", self.text(map.MapNameKey))
    self:write("mode", self.text(mode.ModeNameKey))
    self.ui:SetImagePath("picture", map.MiniMap)
    self:progress(0)
    self:nextTip(Utils.GetRandom(0, TIPS))
end

function Loading:_AddListener()
    self:on(SystemEvent.BATTLE_ON_LOADING, Loading.progress)
    self:on(SystemEvent.BATTLE_ON_UNLOADING, Loading.progress)
end

function Loading:progress(share)
    self:part("progress").Amount = share
    self:write("percent", self.text(12112, math.floor(share * 100)))
end

function Loading:nextTip(number)
    self:write("tip", self.text(FIRST_TIP + number))
    ScriptTween.NoneTo(self.node, TIP_SECONDS):OnComplete(function() self:nextTip((number + 1) % TIPS) end)
end

return Loading
