-- Events of the game and of the scripts themselves, heard by name.
EventManager = {}

local listeners = {}

function EventManager.add(name, owner, heard)
    local all = listeners[name]
    if not all then
        all = {}
        listeners[name] = all
    end
    all[#all + 1] = { owner = owner, heard = heard }
end

-- Forgets all that an owner listens to.
function EventManager.forget(owner)
    for name, all in pairs(listeners) do
        local kept = {}
        for _, l in ipairs(all) do
            if l.owner ~= owner then kept[#kept + 1] = l end
        end
        listeners[name] = kept
    end
end

-- The game calls this with up to six values.
function EventManager.dispatchEvent(name, ...)
    local all = listeners[name]
    if not all then return end
    -- Who listens or leaves meanwhile makes a new list or stands behind the end of this one.
    for i = 1, #all do
        local l = all[i]
        try(l.heard, l.owner, ...)
    end
end
