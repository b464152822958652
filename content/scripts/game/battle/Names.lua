-- What fighters and weapons are called on the screen, and their pictures.
local Names = {}

local FIRST_BOT, BOTS, ROUND = 14501, 40, 10
local first = 0

-- Who plays alone meets others in each battle. Among several, all devices must say the same names.
function Names.draw(isAlone) first = isAlone and Backend.profile().battles * ROUND or 0 end

-- No two of a battle are alike. Whoever is called as the player is takes the one name that is left.
local function bot(number)
    local name = tr(FIRST_BOT + number % BOTS)
    return name:lower() == GameSettings.Instance.Nickname:lower() and tr(FIRST_BOT + BOTS) or name
end

-- The bot that a camp announces for a battle: they are counted camp by camp, in the order of their places.
function Names.announced(mode, user) return bot((user.CampId - 1) * ExcelData.Match[mode].MaxCount + (user.Index or 0)) end

-- Bots and dummies are recorded under numbers, so each gets a name for as long as the battle lasts.
local function hasNumber(player)
    return player.PvpId ~= GameSceneManager.Instance.MypvpId and (player.IsAI or GameSettings.IsSingleMode)
end

function Names.fighter(id)
    local player = BattleData.Instance:GetPlayerByPvpId(id)
    if not player then return "" end
    if hasNumber(player) then return bot(first + player.Number) end
    return id == GameSceneManager.Instance.MypvpId and GameSettings.Instance.Nickname or player.Nickname
end

-- Tells the name also after the battle, in the language of then.
function Names.lasting(player)
    local number, name = hasNumber(player) and first + player.Number, Names.fighter(player.PvpId)
    return function() return number and bot(number) or name end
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
