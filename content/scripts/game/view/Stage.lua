-- The camp behind the menus, with the chosen fighter on its stage, or a whole team after a battle.
Stage = {}

local SCENE = "Scene/Battle/Lobby"
local MAIN_GUN = 1
local CANVAS_WIDTH, CANVAS_HEIGHT = 2340, 1080
-- The team's camera is placed for a window of 16 : 9. In lower ones it sinks by so many metres a unit: feet and plates rise above the buttons.
local TEAM_CANVAS_HEIGHT, SINKING = 1316, 0.001
local FOV = 60
local HALF_VIEW = math.tan(math.rad(FOV / 2))
local NEARER = 0.9
-- The share of its way that the camera has left after a second.
local GLIDE = 0.00005
local COMPANY_HEIGHT, COMPANY_AWAY, COMPANY_PITCH = 1.3, 4.35, 9

local wanted, loading, ready
local fighter, shownAs, turner, company
-- Who stands at each place, and who takes it as soon as he is dressed.
local standing, coming = {}, {}
local glider, cameraGoal

local function canvasHeight()
    local screen = App.ScreenSize
    return math.max(CANVAS_HEIGHT, CANVAS_WIDTH * screen.y / screen.x)
end

-- Where the camera must stand so that the fighter keeps his place and size between the panels, whatever the window's shape.
local function beforeFighter(right)
    local view, on = Node.Find("CameraPlace"), Node.Find("CharacterPlace").Position
    return function()
        local from, height = view.Position, canvasHeight()
        local away = (on.z - from.z) * NEARER * math.sqrt(height / CANVAS_HEIGHT)
        return { x = on.x - right / height * 2 * HALF_VIEW * away, y = from.y, z = on.z - away }, view.Euler, on
    end
end

local function beforeTeam()
    local view, on = Node.Find("TeamCameraPlace"), Node.Find("CharacterPlace").Position
    return function()
        local from = view.Position
        local height = canvasHeight()
        from.z = on.z + (from.z - on.z) * height / TEAM_CANVAS_HEIGHT
        from.y = from.y - math.max(TEAM_CANVAS_HEIGHT - height, 0) * SINKING
        return from, view.Euler, on
    end
end

local function moveCamera(share)
    local cameras, goal, angles, subject = CameraManager.Instance, cameraGoal()
    local at = cameras.mainCameraTrans.Position
    at = { x = at.x + (goal.x - at.x) * share, y = at.y + (goal.y - at.y) * share, z = at.z + (goal.z - at.z) * share }
    cameras.mainCameraTrans.Position, cameras.mainCameraTrans.Euler = at, angles
    -- A battle leaves the camera as it was in its last moment: perhaps at a scope.
    cameras.cam.Fov, cameras.cam.Focus = FOV, subject.z - at.z
end

local function takePlaces()
    for place, next in pairs(coming) do
        if not next.avatar.IsDressing then
            if standing[place] then standing[place]:recycleSelfImm() end
            standing[place], coming[place] = next, nil
        end
    end
end

-- A goal gives the camera's place, its angles and the point that is sharp. The camera jumps to the first and glides to all later ones.
local function aimCamera(goal)
    cameraGoal = goal
    if glider then return end
    moveCamera(1)
    glider = Utils.AddChild(nil)
    Utils.AddMissingComponent(glider, "LuaUpdateBehavior"):SetLuaTable {
        Update = function() moveCamera(1 - GLIDE ^ Time.Delta) end,
        -- Clothes are put on after all updates; whoever stood there must not be seen beside his successor.
        LateUpdate = takePlaces,
    }
end

-- Nearer than after a battle, and from higher up: names stand above the heads, cards before the feet.
local function beforeCompany()
    local on = Node.Find("CharacterPlace").Position
    return function()
        return { x = on.x, y = COMPANY_HEIGHT, z = on.z - COMPANY_AWAY * math.sqrt(canvasHeight() / TEAM_CANVAS_HEIGHT) }, { x = COMPANY_PITCH, y = 0, z = 0 }, on
    end
end

-- Loads the camp, unless it is there, and then calls a function.
function Stage.whenReady(next)
    wanted = next
    if ready then
        next()
    elseif not loading then
        loading = true
        BattleManager.Instance:LoadLobbyScene(SCENE, function(share)
            -- Whoever has gone on to a battle sees how far that is.
            if wanted then EventManager.dispatchEvent("CAMP_LOADING", share) end
        end, function()
            loading, ready = false, true
            if wanted then wanted() else Stage.hide() end
        end)
    end
end

-- Shows the fighter of the profile, so many units of the canvas right of its middle.
function Stage.show(right)
    Stage.whenReady(function()
        aimCamera(beforeFighter(right or 0))
        Stage.dress()
    end)
end

-- Whoever has gone on to a battle doesn't wait for the camp any more.
function Stage.callOff() wanted = nil end

-- Makes room for a battle.
function Stage.hide()
    Stage.callOff()
    if not ready then return end
    if glider then glider:DestroyNow() end
    ready, fighter, shownAs, glider = false, nil, nil, nil
    standing, coming = {}, {}
    CameraManager.Instance.cam.Focus = 0
    ObjManager.Instance:ClearAll()
    BattleManager.Instance:UnLoadLobbyScene()
end

function Stage.fighter() return fighter end

-- Somebody stands there, dressed.
function Stage.isTaken() return standing[1] ~= nil end

-- Until then a picture of the camp stands in for it behind a screen: one would see an empty sky.
function Stage.standIn(view) view:show("camp_picture", not Stage.isTaken()) end

local function put(number, character, outfit, gun, place)
    if coming[number] then coming[number]:recycleSelfImm() end
    local made = ObjManager.Instance:CreatPlayerByCharId(character, nil, GameEnum.CtrlType.NetCtrl, -1, true)
    made.isUI_Show = true
    made:initAvatarById(outfit or ExcelData.Character[character].AvatarID, nil)
    made.nodeTrans.Position = place.Position
    made:GetMovePart():SetRotation(place.Euler.y, true)
    made:EquipGunWeapon(gun, GameSceneManager.Instance:getItemPvpId(), MAIN_GUN)
    made:ChangeState(GameEnum.CharState.Char_UIShow, nil, false)
    coming[number] = made
    return made
end

-- Those who have no successor go at once.
local function clearFrom(number)
    for _, all in ipairs { standing, coming } do
        for place, one in pairs(all) do
            if place >= number then
                one:recycleSelfImm()
                all[place] = nil
            end
        end
    end
end

-- Brings the fighter in line with the loadout.
function Stage.dress()
    if not ready then return end
    local outfit, gun = CharacterService:getCurAvatarId(), WeaponService:getUseWeaponId()
    if shownAs ~= outfit .. "/" .. gun then
        shownAs = outfit .. "/" .. gun
        clearFrom(2)
        fighter = put(1, CharacterService:getCharacter(), outfit, gun, Node.Find("CharacterPlace"))
        if turner then Stage.turnBy(turner) end
    end
    local slots = fighter.weaponSystem:getWeaponByPos(MAIN_GUN).SlotSystem
    slots:OnRecycle()
    for _, attachment in ipairs(WeaponService:getSlotIdList(gun)) do slots:AddSlot(attachment) end
end

-- Puts a team on the empty stage, its first member in the middle, and gives the fighters of those who have room there. Members have a "character", a "gun" and may have an "outfit".
function Stage.lineUp(team)
    aimCamera(beforeTeam())
    shownAs = "team"
    local fighters = {}
    for i, member in ipairs(team) do
        local place = Node.Find("TeamPlace_" .. i)
        if not place then break end
        fighters[i] = put(i, member.character, member.outfit, member.gun, place)
    end
    return fighters
end

-- A team in the camp, its first member in the middle; "placed" gets the fighters.
function Stage.gather(team, placed)
    Stage.whenReady(function()
        local look = table.concat(Lists.map(team, function(mate) return ("%s/%s/%s"):format(mate.character, mate.outfit, mate.gun) end), " ")
        aimCamera(beforeCompany())
        if shownAs ~= look then
            company = {}
            clearFrom(#team + 1)
            for place, mate in ipairs(team) do company[place] = put(place, mate.character, mate.outfit, mate.gun, Node.Find("TeamPlace_" .. place)) end
            shownAs, fighter = look, company[1]
            if turner then Stage.turnBy(turner) end
        end
        placed(company)
    end)
end

function Stage.greet()
    if fighter then fighter:PlayForView(WarehouseService:greeting()) end
end

-- Lets a widget turn the fighter, now and after a change of clothes.
function Stage.turnBy(widget)
    turner = widget
    if fighter and not LuaUtils.NativeIsNil(widget) then widget:SetTarget(fighter.nodeTrans) end
end
