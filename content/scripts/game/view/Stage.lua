-- The camp behind the menus, with the chosen fighter on its stage.
Stage = {}

local SCENE = "Scene/Battle/Lobby"
local MAIN_GUN = 1

local wanted, loading, ready
local fighter, shownAs
local aside = 0
local turner

-- Loads the camp, unless it is there, and then calls a function.
function Stage.whenReady(next)
    wanted = next
    if ready then
        next()
    elseif not loading then
        loading = true
        BattleManager.Instance:LoadLobbyScene(SCENE, function() end, function()
            loading, ready = false, true
            if wanted then wanted() else Stage.hide() end
        end)
    end
end

-- Shows the fighter and the gun of the profile. The camera may stand aside, to leave room for panels.
function Stage.show(metres)
    aside = metres or 0
    Stage.whenReady(Stage.dress)
end

-- Makes room for a battle.
function Stage.hide()
    wanted = false
    if not ready then return end
    ready, fighter, shownAs = false, nil, nil
    ObjManager.Instance:ClearAll()
    BattleManager.Instance:UnLoadLobbyScene()
end

function Stage.fighter() return fighter end

local function put(character, gun, place)
    local made = ObjManager.Instance:CreatPlayerByCharId(character, nil, GameEnum.CtrlType.NetCtrl, -1, true)
    made.isUI_Show = true
    made:initAvatarByCharId()
    made.nodeTrans.Position = place.Position
    made:GetMovePart():SetRotation(place.Euler.y, true)
    made:EquipGunWeapon(gun, GameSceneManager.Instance:getItemPvpId(), MAIN_GUN)
    made:ChangeState(GameEnum.CharState.Char_UIShow, nil, false)
    return made
end

local function placeCamera(name, metresAside)
    local view, camera = Node.Find(name), CameraManager.Instance.mainCameraTrans
    if not view or not camera then return end
    local at = view.Position
    camera.Position = { x = at.x + metresAside, y = at.y, z = at.z }
    camera.Euler = view.Euler
end

function Stage.dress()
    placeCamera("CameraPlace", aside)
    local profile = Backend.profile()
    local as = profile.character .. "/" .. profile.gun
    local place = Node.Find("CharacterPlace")
    if as == shownAs or not place then return end
    if shownAs then ObjManager.Instance:RecycleAll(true) end
    shownAs = as
    fighter = put(profile.character, profile.gun, place)
    if turner then Stage.turnBy(turner) end
end

-- Puts a team on the empty stage, its first member in the middle, and gives their fighters. Members have a "character" and a "gun".
function Stage.lineUp(team)
    placeCamera("TeamCameraPlace", 0)
    shownAs = "team"
    local fighters = {}
    for i, member in ipairs(team) do fighters[i] = put(member.character, member.gun, Node.Find("TeamPlace_" .. i)) end
    return fighters
end

-- Lets a widget turn the fighter, now and after a change of clothes.
function Stage.turnBy(widget)
    turner = widget
    if fighter and not LuaUtils.NativeIsNil(widget) then widget:SetTarget(fighter.nodeTrans) end
end
