local Base = require "view/Base"
local Names = require "battle/Names"

-- Stands around the picture of a fall that is shown again, and ends it for whoever has seen enough.
local Replay = Base.new("Replay", "panel")

-- Whoever was in the middle of a fight still presses its keys, and doesn't mean the replay.
local GRACE = 0.7

function Replay:rise() end

function Replay:shown()
    self.since = Time.RealSeconds
    local replay = SyncDeadReplay.instance
    local seer = BattleData.Instance:GetPlayerByPvpId(replay.AttackerPVPID)
    self:write("title", replay.replayType == ReplayType.LastKillReplay and tr "The deciding shot" or tr "How you fell")
    self:write("name", tr("As {0} saw it", Names.fighter(replay.AttackerPVPID)))
    self:show("face", seer ~= nil)
    if seer then self.ui:SetImagePath("face", Names.face(seer.CharacterID)) end
    local weapon, outline = Names.weapon(replay.AttackerWeaponItemId)
    self:show("gun", weapon ~= "")
    self.ui:SetImagePath("gun", outline)
end

function Replay:onKeys()
    if Input.AnyPressed and self.since and Time.RealSeconds - self.since > GRACE then SyncDeadReplay.instance:RelayUpdate(true) end
end

return Replay
