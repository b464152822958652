local Base = require "view/Base"
local Match = require "battle/Match"

-- A class is bound at its first use, and this large one must not hold up a frame of the fight.
assert(Player)

-- What is seen during a battle. Its parts stand in "battle"; each fills its own corner from the values of the frame.
local HUD = Base.new("HUD")

local PARTS = { "Preview", "Life", "Skills", "Weapons", "Down", "Aim", "Feed", "Tags", "Team", "Score", "Banner", "Map", "Ring", "Notice", "Voices", "Hints", "Watch", "Chase", "Cursor" }

-- What only a battle royale shows.
local ROYALE = { "royale/Flight", "royale/Compass", "royale/Counts", "royale/Finds", "royale/Belt", "royale/Revenge", "royale/Calls" }

local TEACHING = { "royale/Belt", "teach/Lesson" }

function HUD:rise() end

function HUD:shown(listens)
    local now = HudValues.Read()
    self.parts = {}
    for i, name in ipairs(PARTS) do self.parts[i] = require("battle/" .. name):make(self, now) end
    for _, name in ipairs(Match.isRoyale() and ROYALE or Match.isTeaching() and TEACHING or {}) do
        self.parts[#self.parts + 1] = require("battle/" .. name):make(self, now)
    end
    -- The way back begins at once, and its picture must be there by then.
    self:part("homeward"):SetImagePath("UI/Picture/Lobby")
    self:keepUp()
    listens()
    self:LateUpdate()
end

function HUD:_AddListener()
    self:on("LANGUAGE_CHANGED", function()
        for _, part in ipairs(self.parts or {}) do try(part.translate, part) end
    end)
end

-- Late, when fighters and camera have moved. A part that fails leaves the others their turn.
function HUD:LateUpdate()
    if not self.node then return end
    HudValues.Read()
    for _, part in ipairs(self.parts) do try(part.update, part) end
end

function HUD:onBack()
    if self.isMapLarge then self.isMapLarge = false else ViewHelper.showView("Pause") end
end

return HUD
