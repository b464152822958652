-- The camp behind the menus, with the chosen fighter on its stage.
Stage = {}

local SCENE = "Scene/Battle/Lobby"
local MAIN_GUN = 1

local wanted, loading, ready
local fighter, shownAs

-- Shows the fighter and the gun of the profile.
function Stage.show()
    wanted = true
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
    local profile = Backend.profile()
    local as = profile.character .. "/" .. profile.gun
    if as == shownAs then return end
    shownAs = as
    if fighter then ObjManager.Instance:RecycleAll(true) end

    local view, place = Node.Find("CameraPlace"), Node.Find("CharacterPlace")
    local camera = CameraManager.Instance.mainCameraTrans
    if not view or not place or not camera then return end
    camera.Position, camera.Euler = view.Position, view.Euler
    fighter = ObjManager.Instance:CreatPlayerByCharId(profile.character, nil, GameEnum.CtrlType.NetCtrl, -1, true)
    fighter.isUI_Show = true
    fighter.nodeTrans.Position, fighter.nodeTrans.Euler = place.Position, place.Euler
    fighter:EquipGunWeapon(profile.gun, GameSceneManager.Instance:getItemPvpId(), MAIN_GUN)
end
