-- What a newcomer does in First Steps, one after the other: what the screen says, the key, where it is done, when it is done, and more words
-- for whoever gets stuck. "begin" sets the scene, and runs again when the player has fallen.
local KESTREL = 201101000
local LARK, MOSS, EMBER, FLINT, WREN = 101020000, 101030000, 101040000, 101050000, 101060000
local GRENADE, BANDAGE = 204010001, 300600001
local CALM, EASY = 0, 1
local WOUNDED, USED = 0.5, 0.9
local TOWER, DOWN = 3.5, 1.5 -- the feet of whoever stands on the first tower of the course are higher, and beside it lower

local function place(x, z, y) return { x = x, y = y or 0, z = z } end

local WATER_TOWER, YARD, HURDLE, LANE = place(-12, 14, 6.5), place(-5, 6, 1), place(-11, 4, 1), place(0, 12, 1)
local CRATE, RACK, BOARD, FAR_BOARD = place(11.6, -7, 2.3), place(16, -20, 1.6), place(18, -4), place(25, 11)
local SPRINGBOARD, LADDER = place(-22, 11, 0.8), place(-23.6, 15, 2)
local AMBUSH = { { who = EMBER, at = place(1, 21) }, { who = FLINT, at = place(5, 27) }, { who = WREN, at = place(9, 24) } }

local function over(lesson) return not lesson:rival() end

-- Which side of the hurdle he is on; from one to the other so near its middle one only gets above it.
local HALF_HURDLE = 1.6
local function isBehindHurdle(lesson) return (lesson.me.Z - HURDLE.z) * 0.26 > (lesson.me.X - HURDLE.x) * 0.97 end

return function()
    return {
        {
            say = tr "Look at the water tower", key = tr "Mouse", at = WATER_TOWER, help = tr "Move the mouse until the golden mark is in the middle.",
            done = function(lesson) return lesson.looksAtGoal end,
        },
        {
            say = tr "Run to the golden mark", key = "W A S D", at = YARD, help = tr "Turn to the mark with the mouse, and hold W.",
            done = function(lesson) return lesson:isNear(YARD, 2) end,
        },
        {
            say = tr "Jump over the hurdle", key = tr "Space", at = HURDLE, help = tr "Press Space while you run towards the hurdle.",
            begin = function(lesson) lesson.wasBehind = nil end,
            done = function(lesson)
                local was = lesson.wasBehind
                lesson.wasBehind = isBehindHurdle(lesson)
                return was ~= nil and was ~= lesson.wasBehind and lesson:isNear(HURDLE, HALF_HURDLE)
            end,
        },
        {
            say = tr "Sprint, then slide", key = tr "Shift, Ctrl", at = LANE, help = tr "Press Shift while you run with W, then Ctrl.",
            done = function(lesson) return lesson:did "Sliding" end,
        },
        {
            say = tr "Climb onto the crate", key = tr "Space, Space", at = CRATE, help = tr "Jump at the crate, and press Space once more in the air.",
            done = function(lesson) return lesson:isNear(CRATE, 1.6) and lesson.height > 1.4 end,
        },
        {
            say = tr "Take the Kestrel from its rack", key = "E", at = RACK, help = tr "Go up to the gun under the roof, and press E.",
            done = function(lesson) return lesson.now.HoldsGun end,
        },
        {
            say = tr "Hit the boards five times", key = tr "Left button", board = BOARD, help = tr "Put the crosshair on a board, and hold the left button.",
            begin = function(lesson) lesson.rules:Arm(KESTREL) end,
            done = function(lesson) return lesson.hits >= 5 end,
        },
        {
            say = tr "Aim, and hit a board farther away", key = tr "Right button", board = FAR_BOARD, help = tr "Hold the right button to look through the sight, then fire.",
            begin = function(lesson) lesson.rules:Arm(KESTREL) end,
            done = function(lesson) return lesson.aimedHits >= 1 end,
        },
        {
            say = tr "Reload", key = "R", board = BOARD, help = tr "Press R. A full magazine needs a shot first.",
            begin = function(lesson) lesson.wantsRounds = false end,
            -- An empty gun reloads by itself, which teaches nobody the key. Pressed meanwhile, it counts.
            update = function(lesson)
                lesson.rules:Arm(KESTREL)
                lesson.wantsRounds = lesson.wantsRounds or PlayerKeys.IsPressed(PlayerKey.Reload)
            end,
            done = function(lesson) return lesson.wantsRounds and lesson.doing.upper == "Reloading" end,
        },
        {
            say = tr "Strike him down with your blade", key = "F", help = tr "Go up to him, and press F until he falls.",
            begin = function(lesson) lesson:meetDummy(MOSS, place(8, 1)) end,
            -- He has been shot in place of that.
            update = function(lesson)
                if over(lesson) and not lesson.struck then lesson:again() end
            end,
            done = over,
        },
        {
            say = tr "Take out all three", key = tr "1, left button", help = tr "They hide up the lane, in the north. R reloads.",
            begin = function(lesson) lesson.rules:Arm(KESTREL) end,
            -- One after the other, so that none comes up behind a beginner who fights another.
            update = function(lesson)
                local next = AMBUSH[#lesson.rivals + 1]
                if next and over(lesson) then lesson:meetRival(next.who, CALM, next.at) end
            end,
            done = function(lesson) return #lesson.rivals == #AMBUSH and over(lesson) end,
        },
        {
            say = tr "Throw a grenade at the two", key = tr "V, left button", help = tr "V takes it in hand. Hold the left button to aim, let go to throw.",
            begin = function(lesson)
                lesson.rules:Give(GRENADE, 3)
                lesson.threw = false
                lesson:meetDummy(EMBER, place(2, 27))
                lesson:meetDummy(FLINT, place(3.4, 27.6))
            end,
            update = function(lesson)
                if not lesson.threw then
                    lesson.threw = lesson.body:GetBagPart():GetItemCount(GRENADE) < 3
                    lesson:noteLives()
                end
                lesson.rules:Give(GRENADE, 3)
                -- They have been shot in place of that.
                if over(lesson) and not lesson.threw then lesson:again() end
            end,
            done = function(lesson) return lesson.threw and lesson:haveAllLost() end,
        },
        {
            say = tr "You are hurt: bind your wounds", key = "4", help = tr "Press 4, and wait until the bandage is on.",
            begin = function(lesson)
                lesson.rules:Heal(WOUNDED)
                lesson.rules:Give(BANDAGE, 2)
            end,
            done = function(lesson) return lesson.me.Health > lesson.me.HealthMax * WOUNDED + 1 end,
        },
        {
            say = tr "Raise your barrier", key = "Q", help = tr "Press Q. It stops bullets for a while, and needs time to load.",
            begin = function(lesson) lesson.rules:Charge() end,
            done = function(lesson) return lesson.now.SkillWait > 0 end,
        },
        {
            say = tr "Use your ultimate", key = "Z", help = tr "Press Z. Fighting loads it, and so does time.",
            begin = function(lesson) lesson.rules:Charge() end,
            done = function(lesson) return lesson.now.Charge < USED end,
        },
        {
            say = tr "Climb the ladder", key = "W", at = LADDER, help = tr "Go up to the golden mark, face the ladder, and hold W.",
            done = function(lesson) return lesson:did "BraceClimbUp" end,
        },
        {
            say = tr "Run onto the springboard", key = "W", at = SPRINGBOARD, help = tr "It is orange, and throws you up the tower behind it.",
            -- The ladder has brought him up there before.
            begin = function(lesson) lesson.wasDown = false end,
            update = function(lesson) lesson.wasDown = lesson.wasDown or lesson.height < DOWN end,
            done = function(lesson) return lesson.wasDown and lesson.height > TOWER end,
        },
        {
            say = tr "Win this fight with your two mates", key = tr "1, left button", help = tr "The golden mark is over the nearest rival.",
            begin = function(lesson)
                lesson.rules:Arm(KESTREL)
                lesson.rules:Heal(1)
                lesson.rules:Charge()
                lesson:meetMate(LARK, EASY, place(-8, 17))
                lesson:meetMate(MOSS, EASY, place(-6, 13))
                lesson:meetRival(EMBER, EASY, place(2, 30))
                lesson:meetRival(FLINT, EASY, place(6, 27))
                lesson:meetRival(WREN, EASY, place(9, 31))
            end,
            done = over,
        },
    }
end
