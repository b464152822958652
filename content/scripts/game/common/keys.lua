-- The keys of a battle in the player's language.
Keys = {}

-- Letters and digits are called by themselves.
function Keys.name(key)
    local name = PlayerKeys.Name(key)
    return ({
        LeftShift = tr "Shift", LeftCtrl = tr "Ctrl", Space = tr "Space", Tab = tr "Tab", Escape = tr "Esc", Backquote = tr "`",
        Left = tr "Left button", Right = tr "Right button", Middle = tr "Middle button",
    })[name] or name
end

-- What a key does, with the names of all that do the same and follow it in the list, and the last of them.
function Keys.row(first)
    local words, last, names = PlayerKeys.Words(first), first, { Keys.name(first) }
    while last + 1 < PlayerKeys.Count and PlayerKeys.Words(last + 1) == words do
        last = last + 1
        names[#names + 1] = Keys.name(last)
    end
    -- Two letters side by side would read like a word.
    return { does = tr(words), name = table.concat(names, #names == 2 and " / " or " "), last = last }
end

function Keys.all()
    local rows, last = {}, -1
    while last + 1 < PlayerKeys.Count do
        rows[#rows + 1] = Keys.row(last + 1)
        last = rows[#rows].last
    end
    return rows
end
