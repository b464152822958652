-- Large words for what begins and ends: the countdown, the start, overtime, a round's result, the battle's.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Result = require "battle/Result"
local Banner = Part.new "banner bannertitle bannertext"

local COUNT, CALL, VERDICT, FADE, POP = 1.2, 1.4, 8, 0.25, 0.15

function Banner:start()
    self.time = {}
    self:hear(SystemEvent.UI_BAT_ON_ROUND_START, function()
        self.hasMoved = false
        self:tell(tr "Fight", Colour.Gold, "", CALL)
    end)
    self:hear(SystemEvent.UI_BAT_ON_ROUND_OVERTIME, function() self:tell(tr "Overtime", Colour.Gold, tr "Whoever leads at the end wins", 2 * CALL) end)
    self:hear(SystemEvent.BATTLE_ROUND_END, Banner.ended)
    self:hear(SystemEvent.BATTLE_CAMP_EXCHANGED, function() self.hasMoved = true end)
end

function Banner:ended(winner)
    local isOver = Match.isOver(self.round.Number, winner)
    local result = Result.standing(winner, isOver)
    local title, score = result.words()
    local colour = result.colour
    if not isOver then
        local won = winner == self.now.OwnCamp
        title = winner == 0 and tr "Round drawn" or won and tr "Round won" or tr "Round lost"
        colour = winner == 0 and Colour.Ink or won and Colour.Teal or Colour.Red
    end
    self:tell(title, colour, score, VERDICT)
end

function Banner:tell(title, colour, below, seconds)
    self.bannertitle.Value, self.bannertitle.Color, self.bannertext.Value = title, colour, below
    self.time.left, self.time.whole = seconds, seconds
end

function Banner:update()
    local count = self.round.Readying and math.max(math.ceil(self.round.Clock), 1)
    if self:changed("count", count) and count then self:tell(tostring(count), Colour.Ink, self.hasMoved and tr "The teams have changed sides" or Match.goal(), COUNT) end
    local time = self.time
    Part.show(self.banner, Part.lasts(time) and not SyncDeadReplay.isDeadRePlay)
    if not time.left then return end
    self:makeRoom(self.banner)
    local size = 1 + 0.4 * math.max(1 - (time.whole - time.left) / POP, 0)
    LuaUtils.SetLocalScale(self.bannertitle, size, size, 1)
    self.banner.Alpha = count and 1 or math.min(time.left / FADE, 1)
end

return Banner
