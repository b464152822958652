-- The fallen of a battle royale and his ways on, of which the golden button offers the best: pay for a return, ask the team to, watch, or the result.
local Cursor = require "battle/Cursor"

local Return = {}
Return.__index = Return

-- Whose whole camp is out gets his result after so many seconds, unless he wants to keep watching or is in a menu.
local UNTIL_RESULT = 8

function Return.new(screen)
    local self = setmetatable({ screen = screen, watch = screen.watch, royale = screen.watch.royale, left = UNTIL_RESULT }, Return)
    screen:press("way", function() self.take(self) end)
    screen:press("follow", function() self:follow() end)
    return self
end

function Return:pay() GameLuaManager.SelectRevenge(self.watch.now.OwnId, 0) end

function Return:ask()
    GameLuaManager.TeamHelpRevive()
    self.watch.asked, self.told = self.watch.kill, nil
end

-- Also when he has watched his mates since. Each death needs its own request.
function Return:hasAsked() return self.watch.asked ~= nil and self.watch.asked == self.watch.kill end

function Return:follow() self.watch:turn(1) end
function Return:settle() Flow.settle() end

-- What the golden button offers now: a sign, words, a function.
function Return:best()
    local royale = self.royale
    if royale.CampOut then return "cup", tr "Your result", Return.settle end
    if royale.ReturnChance <= 0 then return "eye", tr "Watch", Return.follow end
    if royale.Coins >= royale.ReturnPrice then return "coin", tr("Return for {0}", royale.ReturnPrice), Return.pay end
    return "team", self:hasAsked() and tr "Your team knows" or tr "Ask your team", Return.ask
end

-- The line below: how long there is a chance, or why there is none.
function Return:news()
    local royale = self.royale
    if royale.CampOut then return tr("Your camp is out. Result in {0}", math.ceil(self.left)) end
    if royale.ReturnChance <= 0 then return tr "The ring is too small: nobody comes back any more" end
    local rest = math.floor(royale.ReturnChance)
    return tr("Time left to come back: {0}", ("%d:%02d"):format(rest // 60, rest % 60))
end

function Return:update()
    local screen, royale = self.screen, self.royale
    if royale.CampOut and not Cursor.inMenu() then
        self.left = self.left - Time.UnscaledDelta
        if self.left <= 0 then return self:settle() end
    end
    local news, coins, price = self:news(), royale.Coins, royale.ReturnPrice
    if news == self.told and coins == self.coins and price == self.price then return end
    self.told, self.coins, self.price = news, coins, price
    local sign, words, take = self:best()
    local canPay = royale.ReturnChance > 0
    self.take = take
    screen.ui:SetImagePath("way_icon", "UI/Sign/" .. sign)
    screen:write("way_text", words)
    screen.ui:SetButtonActive("way", not (self:hasAsked() and take == Return.ask))
    screen:show("follow", take ~= Return.follow and self.watch:canWatch())
    screen:show("coins", canPay)
    screen:show("coinsign", canPay)
    screen:write("coins", coins >= price and tr("You have {0}", coins) or tr("You have {0} of {1}", coins, price))
    screen:write("chance", news)
end

return Return
