-- Who took out whom, own kills, and what a key would do here.
local Names = require "battle/Names"
local News = {}

local ROWS, STAYS, TOLD = 4, 5, 1.6
local show = LuaMiniMapHelper.SetNodeActive
local TEAL, RED, GOLD, INK = { r = 0.36, g = 0.84, b = 0.87, a = 1 }, { r = 1, g = 0.48, b = 0.35, a = 1 },
    { r = 1, g = 0.77, b = 0.36, a = 1 }, { r = 1, g = 0.98, b = 0.94, a = 1 }
local GUN, EDGE, GAP = 100, 20, 18

function News:start()
    local hud = self.hud
    self.rows, self.list = {}, {}
    hud:fill("feed", { 1, 2, 3, 4 }, function(_, cell, _, i)
        local row = { node = cell.Node, left = 0 }
        for _, name in ipairs { "ground", "killer", "gun", "victim" } do row[name] = cell:GetComm(name) end
        self.rows[i] = row
    end)
    -- Only now: while the list makes rows it takes hidden ones again.
    self:writeRows()
    for _, name in ipairs { "tell", "tellground", "tellsign", "tellfirst", "tellname", "tellmore" } do self[name] = hud:part(name) end
    show(self.tell.Node, false)
    self.told = 0
    hud:on(SystemEvent.CHARACTER_ON_KILLED, function(_, kill) self:killed(kill) end)
    hud:on(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, function(_, can, item) self.item = can and item or nil; self:prompt() end)
    hud:on(SystemEvent.NEAR_ITEM_RECOMMEND, function(_, item) self.item = item; self:prompt() end)
    hud:on(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, function(_, near) self.mate = near; self:prompt() end)
end

local function info(id) return BattleData.Instance:GetPlayerByPvpId(id) end

function News:killed(kill)
    local me = GameLuaManager.MyPlayer
    local own, camp = me and me.charData and me.charData.PvpId or 0, me and me.charData and me.charData.camp or 0
    local killer, victim = info(kill.killerPvpId), info(kill.victimPvpId)
    if not victim then return end
    table.insert(self.list, 1, {
        left = STAYS, weapon = kill.weaponId, own = kill.killerPvpId == own or kill.victimPvpId == own,
        killer = killer and killer ~= victim and Names.of(killer) or "", killerTone = kill.killerPvpId == own and GOLD or killer and killer.Camp == camp and TEAL or RED,
        victim = Names.of(victim), victimTone = kill.victimPvpId == own and GOLD or victim.Camp == camp and TEAL or RED,
    })
    self.list[ROWS + 1] = nil
    self:writeRows()
    if kill.killerPvpId == own and kill.victimPvpId ~= own then
        self:say("UI/Sign/skull", self.hud.text(12426), Names.of(victim), self.hud.text(12427, 100), TOLD)
    end
end

function News:writeRows()
    for i, row in ipairs(self.rows) do
        local news = self.list[i]
        show(row.node, news ~= nil)
        if news then self:writeRow(row, news) end
    end
end

-- From right to left: victim, weapon, killer, and a plate that fits them.
function News:writeRow(row, news)
    row.killer.Value, row.victim.Value = news.killer, news.victim
    row.killer.Color, row.victim.Color = news.killerTone, news.victimTone
    local gun = ExcelData.GunWp[news.weapon] or ExcelData.GunWp[news.weapon // 1000 * 1000]
    row.gun:SetImagePath(gun and gun.Icon or "UI/Sign/skull")
    local wide, victim = 500, row.victim.Preferred.x + 4
    local killer = row.killer.Preferred.x + 4
    local x = wide / 2 - EDGE
    News.lay(row.victim, x - victim / 2, victim)
    x = x - victim - GAP
    News.lay(row.gun, x - GUN / 2, GUN)
    x = x - GUN - GAP
    News.lay(row.killer, x - killer / 2, killer)
    x = x - killer - EDGE
    News.lay(row.ground, (x + wide / 2) / 2, wide / 2 - x)
    row.ground.Edge = news.own and GOLD or { r = 0, g = 0, b = 0, a = 0 }
    row.ground.EdgeWidth = news.own and 3 or 0
end

-- Puts a widget that hangs on the middle of its parent at x and gives it a width.
function News.lay(widget, x, width)
    local rect = widget.Rect
    rect.AnchorMin, rect.AnchorMax = { x = 0.5, y = 0.5 }, { x = 0.5, y = 0.5 }
    rect.Offset = { x = x, y = 0 }
    rect.Size = { x = width, y = rect.Size.y }
end

-- One line below the middle: a sign or a key, words, a name, and what it is worth.
function News:say(sign, first, name, more, seconds)
    self.tellname.Color = seconds == TOLD and RED or INK
    self.tellsign:SetImagePath(sign)
    self.tellfirst.Value, self.tellname.Value, self.tellmore.Value = first, name, more
    local widths = { 42, self.tellfirst.Preferred.x + 4, self.tellname.Preferred.x + 4, more ~= "" and self.tellmore.Preferred.x + 4 or 0 }
    local wide = 3 * GAP + (more ~= "" and GAP or 0) - GAP
    for _, w in ipairs(widths) do wide = wide + w end
    local x = -wide / 2
    for i, widget in ipairs { self.tellsign, self.tellfirst, self.tellname, self.tellmore } do
        News.lay(widget, x + widths[i] / 2, widths[i])
        x = x + widths[i] + GAP
    end
    News.lay(self.tellground, 0, wide + 90)
    self.told = seconds
    show(self.tell.Node, true)
end

local function nameOf(item)
    local id = item:getItemId()
    local row = ExcelData.GunWp[id] or ExcelData.BattleItem[id]
    return row and row.NameKey
end

-- What a key does here, as long as nothing else is told.
function News:prompt()
    if self.told > 0 and self.told < math.huge then return end
    local text = self.hud.text
    if self.mate then
        self:say("UI/Sign/life", "N  " .. text(12429), text(12430), "", math.huge)
        return
    end
    local key = self.item and not LuaUtils.NativeIsNil(self.item) and nameOf(self.item)
    if key then
        self:say("UI/Sign/bag", "E  " .. text(12428), text(key), "", math.huge)
    else
        self.told = 0
        show(self.tell.Node, false)
    end
end

function News:update()
    if self.told > 0 and self.told < math.huge then
        self.told = self.told - Time.Delta
        if self.told <= 0 then
            self.told = 0
            show(self.tell.Node, false)
            self:prompt()
        end
    end
    local gone = false
    for _, news in ipairs(self.list) do
        news.left = news.left - Time.Delta
        gone = gone or news.left <= 0
    end
    if gone then
        while #self.list > 0 and self.list[#self.list].left <= 0 do self.list[#self.list] = nil end
        self:writeRows()
    end
end

return News
