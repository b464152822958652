-- The camp behind the menus, with the chosen fighter on its stage.
Stage = {}

local SCENE = "Scene/Battle/Lobby"
local MAIN_GUN = 1

local wanted, loading, ready
local fighter, shownAs
local aside = 0
local turner

-- Shows the fighter and the gun of the profile. The camera may stand aside, to leave room for panels.
function Stage.show(metres)
    wanted, aside = true, metres or 0
    if ready then
        Stage.dress()
    elseif not loading then
        loading = true
        BattleManager.Instance:LoadLobbyScene(SCENE, function() end, function()
            loading, ready = false, true
            if wanted then Stage.dress() else Stage.hide() end
        end)
    end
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

function Stage.dress()
    Stage.placeCamera()
    local profile = Backend.profile()
    local as = profile.character .. "/" .. profile.gun
    local place = Node.Find("CharacterPlace")
    if as == shownAs or not place then return end
    shownAs = as
    if fighter then ObjManager.Instance:RecycleAll(true) end
    fighter = ObjManager.Instance:CreatPlayerByCharId(profile.character, nil, GameEnum.CtrlType.NetCtrl, -1, true)
    fighter.isUI_Show = true
    fighter:initAvatarByCharId()
    fighter.nodeTrans.Position = place.Position
    fighter:GetMovePart():SetRotation(place.Euler.y, true)
    fighter:EquipGunWeapon(profile.gun, GameSceneManager.Instance:getItemPvpId(), MAIN_GUN)
    fighter:ChangeState(GameEnum.CharState.Char_UIShow, nil, false)
    if turner then Stage.turnBy(turner) end
end

function Stage.placeCamera()
    local view, camera = Node.Find("CameraPlace"), CameraManager.Instance.mainCameraTrans
    if not view or not camera then return end
    local at = view.Position
    camera.Position = { x = at.x + aside, y = at.y, z = at.z }
    camera.Euler = view.Euler
end

-- Lets a widget turn the fighter, now and after a change of clothes.
function Stage.turnBy(widget)
    turner = widget
    if fighter and not LuaUtils.NativeIsNil(widget) then widget:SetTarget(fighter.nodeTrans) end
end
