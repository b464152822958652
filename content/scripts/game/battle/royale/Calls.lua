-- Said once, large: who has the most kills now; two camps are left; the last one has won, and how long it may enjoy that.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Calls = Part.new "call callwords calltext"

local LASTS, FADE, END_ROW = 4, 0.3, 39
local MANY, BEFORE_CHEER = 99, 1.5

function Calls:start()
    self.said, self.fewest, self.joy = {}, MANY, {}
    local pause = ExcelData.BattleConfig[END_ROW].Para
    self.pause = pause[1] + pause[2]
    self:hear(SystemEvent.ON_KILL_KING_CHANGE, Calls.crown)
end

function Calls:crown()
    if self.royale.Over then return end
    local battle = BattleData.Instance
    local king = battle.KillKingPvpId
    self:say(tr "Most kills", king == self.now.OwnId and Colour.Gold or Colour.Ink, LASTS, Names.fighter(king) .. " · " .. battle.KingKillsNum)
end

function Calls:say(words, colour, seconds, text)
    self.callwords.Value, self.callwords.Color, self.calltext.Value = words, colour, text or ""
    self.said.left = seconds
end

function Calls:update()
    local royale = self.royale
    if royale.Running and royale.Flight.OnGround and royale.Camps > 0 and royale.Camps < self.fewest then
        if royale.Camps == 2 and not royale.CampOut then self:say(tr "Two camps left", Colour.Gold, LASTS) end
        self.fewest = royale.Camps
    end
    if self:changed("over", royale.Over) and royale.Over then
        local won = BattleData.Instance.VictoryCampId == self.now.OwnCamp
        self:say(won and tr "Last camp" or tr "The battle is over", won and Colour.Gold or Colour.Ink, self.pause)
        self.joy.left = won and BEFORE_CHEER or nil
    end
    -- Whoever stands there greets the world that he has won.
    if self.joy.left and not Part.lasts(self.joy) and GameLuaManager.MyPlayer then GameLuaManager.MyPlayer:SyncPlayAnim(WarehouseService:greeting()) end
    -- Whoever fell in the last fight reads that first.
    Part.show(self.call, Part.lasts(self.said) and not ViewHelper.isOpen("Death"))
    if not self.said.left then return end
    self:makeRoom(self.call)
    self.call.Alpha = math.min(self.said.left / FADE, 1)
    local wait = royale.Over and math.ceil(self.said.left)
    if self:tells("wait", wait) and wait then self.calltext.Value = tr("Results in {0}", wait) end
end

return Calls
