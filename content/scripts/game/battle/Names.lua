-- What fighters and weapons are called on the screen, and their pictures.
local Names = {}

local FIRST_BOT, BOTS, FIRST_ID = 14501, 40, 100
-- The rivals of somebody who plays alone are counted from here; his own camp keeps four numbers.
local FIRST_RIVAL, OWN_CAMP = 200, 4

-- No two of a battle are alike.
function Names.bot(id)
    return tr(FIRST_BOT + (id < FIRST_RIVAL and id - FIRST_ID or id - FIRST_RIVAL + OWN_CAMP) % BOTS)
end

-- The number in the battle of somebody who is announced: camp by camp, in the order of their places.
function Names.idOf(mode, user) return FIRST_ID + (user.CampId - 1) * ExcelData.Match[mode].MaxCount + (user.Index or 0) end

-- Bots and dummies are recorded under numbers, so each gets a name for as long as the battle lasts.
function Names.fighter(id)
    local settings, player = GameSettings.Instance, BattleData.Instance:GetPlayerByPvpId(id)
    if not player then return "" end
    if id == GameSceneManager.Instance.MypvpId then return settings.Nickname end
    if player.IsAI or settings.playMode == GameEnum.PlayMode.SingleMode then return Names.bot(id) end
    return player.Nickname
end

function Names.face(character) return ExcelData.Character[character].HeadIcon end

-- Name and outline of what was hit with: a gun, a blade, a grenade or a skill; nothing for a fall.
function Names.weapon(id)
    local row = ExcelData.GunWp[id] or ExcelData.MeleeWp[id]
    if row then return tr(row.NameKey), row.WhiteSilhouette end
    row = ExcelData.Grenade[id]
    if row then return tr(row.NameKey), row.Icon end
    row = ExcelData.Skill[id]
    if row and row.ShowIcon ~= "" then return tr(row.SkillNameKey), row.ShowIcon end
    return "", "UI/Sign/skull"
end

return Names
