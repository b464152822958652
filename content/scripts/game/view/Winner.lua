local Base = require "view/Base"
local Names = require "battle/Names"
local Party = require "view/Party"

-- The last camp sees itself instead of its HUD: the camera comes round to one who cheers. Any key leads on to the result.
local Winner = Base.new("Winner", "panel")

-- Whoever was in the middle of a fight still presses its keys. First he sees his last shot hit, and himself begin to cheer.
local GRACE, BEFORE_TURN = 2.8, 0.8
local GROWN, POP = 0.5, 0.2

-- For so many seconds.
function Winner:shown(seconds)
    self.now, self.since, self.left, self.wait, self.turned = HudValues.Read(), Time.RealSeconds, seconds, nil, false
    self.heading, self.outlook = self:part("heading"), self:part("wait")
    ViewHelper.closeView("Tips")
    Base.fade(require("view/HUD").node, 1, 0, POP)
    self:write("score", tr("Best of {0} camps", #Lists.of(BattleData.Instance.camps)))
    self:fill("squad", self:squad(), Winner.showMember)
    self:keepUp()
    self:Update()
end

function Winner:squad()
    local ids = { self.now.OwnId }
    for place = 0, self.now.MateCount - 1 do ids[#ids + 1] = self.now:Mate(place).PvpId end
    return ids
end

function Winner:showMember(cell, id)
    local player = BattleData.Instance:GetPlayerByPvpId(id)
    cell:SetImagePath("face", Names.face(player.CharacterID))
    cell:GetComm("name"):WriteCut(Names.fighter(id))
    if id == self.now.OwnId then cell:GetComm("name").Color = Colour.Gold end
    cell:SetText("kills", tostring(player.KillTimes))
end

-- The player himself, or the first mate who is still there; nobody when the last of both camps fell together.
function Winner:standing()
    for _, id in ipairs(self:squad()) do
        if not self.now:Fighter(id).Out then return id end
    end
end

function Winner:Update()
    local passed = Time.RealSeconds - self.since
    local size = 1 + GROWN * math.max(1 - passed / POP, 0)
    LuaUtils.SetLocalScale(self.heading, size, size, 1)
    local wait = math.max(math.ceil(self.left - passed), 1)
    if wait ~= self.wait then self.wait, self.outlook.Value = wait, tr("Any key: your result ({0})", wait) end
    if passed < BEFORE_TURN then return end
    if not self.turned then
        self.turned = true
        local winner = self:standing()
        if winner then
            CameraManager.Instance:TurnToWinner(winner)
            Party.over(ObjManager.Instance:GetCharacterByPvpId(winner).nodeTrans, self)
        end
    end
    CameraManager.Instance:GoAroundWinner()
end

function Winner:onKeys()
    if self.since and Input.AnyPressed and Time.RealSeconds - self.since > GRACE then Flow.settle() end
end

return Winner
