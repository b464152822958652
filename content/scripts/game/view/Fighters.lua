local Base = require "view/Base"
local Choice = require "view/Choice"
local Names = require "battle/Names"

-- Before a battle royale each chooses his fighter; of two who want the same, the later in the squad gets another.
local Fighters = Base.new("Fighters", "panel")

-- The camera flies around the middle of the map: metres away and high, degrees down and in a second.
local AWAY, HIGH, DOWN, TURN = 430, 210, 22, 3
local FIRST_KEY = Key.D1

local function own() return BattleData.Instance:GetPlayerByPvpId(GameSceneManager.Instance.MypvpId) end

function Fighters:shown()
    self.wish, self.now, self.clock, self.angle = own().CharacterID, HudValues.Read(), self:part("clock"), Utils.GetRandom(0, 360)
    self.choice = Choice.new(self:part("fighters"), CharacterService:all(), function(cell, id)
        cell:SetText("name", tr(ExcelData.Character[id].CharNameKey))
        cell:SetImagePath("picture", "UI/Card/" .. CharacterService:outfit(id))
    end, function(id) self:take(id) end):deal()
    self:keepUp()
    self:dress()
    self:Update()
end

function Fighters:_AddListener()
    self:on(SystemEvent.BATTLE_ON_PLAYER_CHARACTER_SELECTED, Fighters.dress)
end

function Fighters:take(id)
    self.wish = id
    CharacterService:choose(id)
    GameLuaManager.OnPlayerSelectChar(id)
end

local function nameOf(id) return tr(ExcelData.Character[id].CharNameKey) end

-- What others of the squad have settled on is not to be had any more.
function Fighters:dress()
    local me, squad, taken = own(), {}, {}
    for _, uid in ipairs(Lists.of(BattleData.Instance.playerScoreOrders)) do
        local player = BattleData.Instance:GetPlayer(uid)
        if player.Camp == me.Camp then squad[#squad + 1] = player end
        if player.Camp == me.Camp and player ~= me and player.isOverSelect then taken[player.CharacterID] = true end
    end
    table.sort(squad, function(a, b) return a.OrderInTeam < b.OrderInTeam end)
    self:fill("squad", squad, function(_, cell, player)
        cell:SetImagePath("face", Names.face(player.CharacterID))
        cell:SetText("name", Names.fighter(player.PvpId))
        cell:SetText("fighter", nameOf(player.CharacterID))
        cell:GetComm("frame").Edge = player == me and Colour.Gold or Colour.Teal
    end)
    self.settled = me.isOverSelect
    self:write("outlook", self.settled and tr "The air ship leaves in" or tr "Time to choose")
    self.choice:mark(me.CharacterID)
    for _, id in ipairs(self.choice.values) do self.choice:button(id).Interactable = not taken[id] and not me.isOverSelect end
    self:showSkills(me.CharacterID)
    if me.isOverSelect and self.wish and self.wish ~= me.CharacterID then
        ViewHelper.showFlowMsg(tr("{0} is taken. You fight as {1}.", nameOf(self.wish), nameOf(me.CharacterID)))
        self.wish = nil
    end
end

function Fighters:showSkills(id)
    local row = ExcelData.Character[id]
    self:write("fightername", tr(row.CharNameKey))
    self:write("about", tr(row.CharTitleKey))
    self:fill("skills", CharacterService:skills(id), function(_, cell, skill)
        cell:SetImagePath("sign", skill.icon)
        cell:GetComm("sign").Color, cell:GetComm("frame").Edge = skill.colour, skill.colour
        cell:SetText("title", skill.name)
        cell:SetText("info", skill.info)
    end)
end

function Fighters:Update()
    HudValues.Write(self.clock, math.ceil(self.settled and self.now.Royale.ShipRest or self.now.Royale.ChoiceRest))
    self.angle = (self.angle + TURN * Time.Delta) % 360
    local camera, middle, turn = CameraManager.Instance.mainCameraTrans, ExcelData.Map[BattleData.Instance.SceneID].Center, math.rad(self.angle)
    LuaUtils.SetPosition(camera, middle[1] - AWAY * math.sin(turn), HIGH, middle[2] - AWAY * math.cos(turn))
    LuaUtils.SetEulerAngles(camera, DOWN, self.angle, 0)
end

function Fighters:onKeys()
    for place, id in ipairs(self.choice.values) do
        if Input.Pressed(FIRST_KEY + place - 1) and self.choice:button(id).Interactable then self:take(id) end
    end
end

-- While the rest fades away, the mates stand in their place of the battle already.
function Fighters:close()
    if self.node then self:show("squad", false) end
    Base.close(self)
end

function Fighters:onBack() ViewHelper.showView("Pause") end

return Fighters
