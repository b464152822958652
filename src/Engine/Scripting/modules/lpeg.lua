-- Patterns that parse texts: what scripts know as "lpeg". A pattern is a function that reads on from a place, with notes for building others.
-- read(i, k, run) gives the place behind what it read and the number of captures so far, or nil. Captures stand in "run" as a flat list;
-- one that is complete takes those inside it along. Their values are worked out at the end.

local byte, sub, concat, unpack, floor = string.byte, string.sub, table.concat, table.unpack, math.floor

local Pattern = {}
Pattern.__index, Pattern.__name = Pattern, "pattern"

-- "size" is the length of all that it can match, if that is always the same; "empty" says that it may match nothing.
local function make(read, size, empty, set)
    return setmetatable({ read = read, size = size, empty = empty, set = set }, Pattern)
end

Pattern.__metatable = "pattern"
local function is_pattern(value) return getmetatable(value) == "pattern" end

local to_pattern

-- Captures ------------------------------------------------------------------------------------------------------------------------------

-- Puts a finished capture into the list, with all that was captured since k.
local function capture(run, k, last, node)
    local list = run.list
    for n = k + 1, last do
        local inner = list[n]
        node[n - k], inner.parent, inner.place = inner, node, n - k
    end
    list[k + 1] = node
    return k + 1
end

local values

-- The values of all captures inside one; the whole match when there are none and "whole" asks for it.
local function inner_values(node, run, whole)
    local out, n = {}, 0
    for i = 1, #node do n = values(node[i], run, out, n) end
    if n == 0 and whole then out[1], n = sub(run.text, node.from, node.to - 1), 1 end
    return out, n
end

local function add(out, n, found, count)
    for i = 1, count do out[n + i] = found[i] end
    return n + count
end

-- The last group of this name that was complete before a capture, looking outwards.
local function find_group(node, run, name)
    while node do
        local row, place = node.parent or run.list, node.place or node.open
        for i = place - 1, 1, -1 do
            local other = row[i]
            if other.kind == "group" and other.name == name then return other end
        end
        node = node.parent
    end
    error("back reference '" .. tostring(name) .. "' not found", 0)
end

local function substitute(node, run)
    local parts, at = {}, node.from
    for i = 1, #node do
        local inner = node[i]
        local out, n = {}, 0
        n = values(inner, run, out, n)
        parts[#parts + 1] = sub(run.text, at, inner.from - 1)
        if n > 0 then
            if type(out[1]) ~= "string" and type(out[1]) ~= "number" then error("invalid replacement value (a " .. type(out[1]) .. ")", 0) end
            parts[#parts + 1] = out[1]
        else
            parts[#parts + 1] = sub(run.text, inner.from, inner.to - 1)
        end
        at = inner.to
    end
    parts[#parts + 1] = sub(run.text, at, node.to - 1)
    return concat(parts)
end

local function fill_table(node, run)
    local made, count = {}, 0
    for i = 1, #node do
        local inner = node[i]
        if inner.kind == "group" and inner.name ~= nil then
            made[inner.name] = inner_values(inner, run, true)[1]
        else
            count = values(inner, run, made, count)
        end
    end
    return made
end

local function fill_text(node, run)
    local found, n = inner_values(node, run)
    return (node.with:gsub("%%(.)", function(which)
        if which == "0" then return sub(run.text, node.from, node.to - 1) end
        local number = tonumber(which)
        if not number then return which end
        if number == 1 and n == 0 then return sub(run.text, node.from, node.to - 1) end
        if number > n then error("invalid capture index " .. number, 0) end
        return tostring(found[number])
    end))
end

local kinds = {}

function kinds.simple(node, run, out, n)
    out[n + 1] = sub(run.text, node.from, node.to - 1)
    return add(out, n + 1, inner_values(node, run))
end

function kinds.constant(node, _, out, n) return add(out, n, node.with, node.count) end

function kinds.position(node, _, out, n)
    out[n + 1] = node.from
    return n + 1
end

function kinds.argument(node, run, out, n)
    if node.with > run.count then error("reference to absent extra argument #" .. node.with, 0) end
    out[n + 1] = run.extra[node.with]
    return n + 1
end

function kinds.group(node, run, out, n)
    if node.name ~= nil then return n end
    return add(out, n, inner_values(node, run, true))
end

function kinds.back(node, run, out, n) return add(out, n, inner_values(find_group(node, run, node.with), run, true)) end

function kinds.substitution(node, run, out, n)
    out[n + 1] = substitute(node, run)
    return n + 1
end

function kinds.table(node, run, out, n)
    out[n + 1] = fill_table(node, run)
    return n + 1
end

function kinds.fold(node, run, out, n)
    local first, count = {}, 0
    if node[1] then count = values(node[1], run, first, 0) end
    if count == 0 then error("no initial value for fold capture", 0) end
    local result = first[1]
    for i = 2, #node do
        local next_values = {}
        local many = values(node[i], run, next_values, 0)
        result = node.with(result, unpack(next_values, 1, many))
    end
    out[n + 1] = result
    return n + 1
end

function kinds.text(node, run, out, n)
    out[n + 1] = fill_text(node, run)
    return n + 1
end

function kinds.choose(node, run, out, n)
    if node.with == 0 then return n end
    local found, count = inner_values(node, run)
    if node.with > count then error("no capture '" .. node.with .. "'", 0) end
    out[n + 1] = found[node.with]
    return n + 1
end

function kinds.query(node, run, out, n)
    local found = node.with[inner_values(node, run, true)[1]]
    if found == nil then return n end
    out[n + 1] = found
    return n + 1
end

kinds["function"] = function(node, run, out, n)
    local found, count = inner_values(node, run, true)
    local results = table.pack(node.with(unpack(found, 1, count)))
    return add(out, n, results, results.n)
end

-- Changes the value before it.
function kinds.accumulate(node, run, out, n)
    if n == 0 then error("no previous value for accumulator capture", 0) end
    local found, count = inner_values(node, run, true)
    out[n] = node.with(out[n], unpack(found, 1, count))
    return n
end

function values(node, run, out, n) return kinds[node.kind](node, run, out, n) end

local function capturing(pattern, kind, with, name)
    local read = pattern.read
    return make(function(i, k, run)
        local to, last = read(i, k, run)
        if to then return to, capture(run, k, last, { kind = kind, with = with, name = name, from = i, to = to }) end
    end, pattern.size, pattern.empty)
end

-- A capture that reads nothing.
local function mark(kind, with, count)
    return make(function(i, k, run)
        run.list[k + 1] = { kind = kind, with = with, count = count, from = i, to = i }
        return i, k + 1
    end, 0, true)
end

-- Patterns ------------------------------------------------------------------------------------------------------------------------------

local function literal(text)
    local length = #text
    if length == 0 then return make(function(i, k) return i, k end, 0, true) end
    if length == 1 then
        local wanted = byte(text)
        return make(function(i, k, run) if byte(run.text, i) == wanted then return i + 1, k end end, 1, false, { [wanted] = true })
    end
    return make(function(i, k, run) if sub(run.text, i, i + length - 1) == text then return i + length, k end end, length, false)
end

local function any(count)
    if count < 0 then return make(function(i, k, run) if i - count - 1 > #run.text then return i, k end end, 0, true) end
    return make(function(i, k, run) if i + count - 1 <= #run.text then return i + count, k end end, count, count == 0)
end

local function one_of(set)
    return make(function(i, k, run) if set[byte(run.text, i)] then return i + 1, k end end, 1, false, set)
end

local function choice(a, b)
    if a.set and b.set then
        local both = {}
        for c in pairs(a.set) do both[c] = true end
        for c in pairs(b.set) do both[c] = true end
        return one_of(both)
    end
    local first, second = a.read, b.read
    return make(function(i, k, run)
        local to, last = first(i, k, run)
        if to then return to, last end
        return second(i, k, run)
    end, a.size == b.size and a.size or nil, a.empty or b.empty)
end

local function sequence(a, b)
    local first, second = a.read, b.read
    return make(function(i, k, run)
        local to, last = first(i, k, run)
        if to then return second(to, last, run) end
    end, a.size and b.size and a.size + b.size, a.empty and b.empty)
end

local function except(a, b)
    local wanted, unwanted = b.read, a.read
    return make(function(i, k, run) if not unwanted(i, k, run) then return wanted(i, k, run) end end, b.size, b.empty)
end

local function repeated(pattern, least)
    local read = pattern.read
    if least < 0 then
        return make(function(i, k, run)
            for _ = 1, -least do
                local to, last = read(i, k, run)
                if not to then break end
                i, k = to, last
            end
            return i, k
        end, nil, true)
    end
    if pattern.empty then error("loop body may accept empty string", 3) end
    return make(function(i, k, run)
        local count = 0
        while true do
            local to, last = read(i, k, run)
            if not to then break end
            count = count + 1
            -- A rule that matches nothing would do so for ever.
            if to == i then return i, last end
            i, k = to, last
        end
        if count >= least then return i, k end
    end, nil, least == 0)
end

local function at_match(pattern, f)
    local read = pattern.read
    return make(function(i, k, run)
        local to, last = read(i, k, run)
        if not to then return end
        local node = { kind = "group", from = i, to = to, open = k + 1 }
        capture(run, k, last, node)
        local found, count = inner_values(node, run, true)
        local results = table.pack(f(run.text, to, unpack(found, 1, count)))
        local answer = results[1]
        if not answer then return end
        if answer == true then answer = to end
        if type(answer) ~= "number" or answer < to or answer > #run.text + 1 then error("invalid position returned by match-time capture", 0) end
        if results.n < 2 then return answer, k end
        run.list[k + 1] = { kind = "constant", with = { unpack(results, 2, results.n) }, count = results.n - 1, from = i, to = answer }
        return answer, k + 1
    end, nil, pattern.empty)
end

local function grammar(source)
    local rules, first = {}, source[1]
    for name, rule in pairs(source) do rules[name] = to_pattern(rule) end
    if first == nil then error("grammar has no initial rule", 3) end
    local initial = not is_pattern(first) and source[first] ~= nil and rules[first] or rules[1]
    return make(function(i, k, run)
        local outer = run.rules
        run.rules = rules
        local to, last = initial.read(i, k, run)
        run.rules = outer
        return to, last
    end)
end

function to_pattern(value)
    if is_pattern(value) then return value end
    local kind = type(value)
    if kind == "string" then return literal(value) end
    if kind == "number" then return any(floor(value)) end
    if kind == "boolean" then return value and literal "" or make(function() end, 0, false) end
    if kind == "table" then return grammar(value) end
    if kind == "function" then return at_match(literal "", value) end
    error("pattern expected, got " .. kind, 3)
end

function Pattern.__mul(a, b) return sequence(to_pattern(a), to_pattern(b)) end
function Pattern.__add(a, b) return choice(to_pattern(a), to_pattern(b)) end
function Pattern.__sub(a, b) return except(to_pattern(b), to_pattern(a)) end
function Pattern.__unm(a) return except(a, literal "") end
function Pattern.__pow(a, least) return repeated(a, least) end
function Pattern.__mod(a, f) return capturing(a, "accumulate", f) end

function Pattern.__len(a)
    local read = a.read
    return make(function(i, k, run) if read(i, k, run) then return i, k end end, 0, true)
end

function Pattern.__div(a, with)
    local kind = type(with)
    if kind == "string" then return capturing(a, "text", with) end
    if kind == "number" then return capturing(a, "choose", with) end
    if kind == "table" then return capturing(a, "query", with) end
    if kind == "function" then return capturing(a, "function", with) end
    error("invalid replacement value", 2)
end

-- What scripts use ------------------------------------------------------------------------------------------------------------------------

local lpeg = { version = "1.1" }

function lpeg.P(value) return to_pattern(value) end

function lpeg.S(characters)
    local set = {}
    for i = 1, #characters do set[byte(characters, i)] = true end
    return one_of(set)
end

function lpeg.R(...)
    local set = {}
    for _, range in ipairs { ... } do
        for c = byte(range, 1), byte(range, 2) do set[c] = true end
    end
    return one_of(set)
end

function lpeg.V(name)
    return make(function(i, k, run)
        local rule = run.rules and run.rules[name]
        if not rule then error("rule '" .. tostring(name) .. "' " .. (run.rules and "undefined in given grammar" or "used outside a grammar"), 0) end
        return rule.read(i, k, run)
    end)
end

function lpeg.B(value)
    local pattern = to_pattern(value)
    local size, read = pattern.size, pattern.read
    if not size then error("pattern may not have fixed length", 2) end
    return make(function(i, k, run) if i > size and read(i - size, k, run) then return i, k end end, 0, true)
end

function lpeg.C(value) return capturing(to_pattern(value), "simple") end
function lpeg.Ct(value) return capturing(to_pattern(value), "table") end
function lpeg.Cs(value) return capturing(to_pattern(value), "substitution") end
function lpeg.Cg(value, name) return capturing(to_pattern(value), "group", nil, name) end
function lpeg.Cf(value, f) return capturing(to_pattern(value), "fold", f) end
function lpeg.Cmt(value, f) return at_match(to_pattern(value), f) end
function lpeg.Cp() return mark "position" end
function lpeg.Cb(name) return mark("back", name) end
function lpeg.Carg(number) return mark("argument", number) end
function lpeg.Cc(...) return mark("constant", { ... }, select("#", ...)) end

function lpeg.type(value) return is_pattern(value) and "pattern" or nil end
function lpeg.setmaxstack() end

function lpeg.locale(into)
    into = into or {}
    for name, class in pairs { alnum = "%w", alpha = "%a", cntrl = "%c", digit = "%d", graph = "%g", lower = "%l", print = "[%g ]", punct = "%p", space = "%s", upper = "%u", xdigit = "%x" } do
        local set = {}
        for c = 0, 255 do
            if string.char(c):find(class) then set[c] = true end
        end
        into[name] = one_of(set)
    end
    return into
end

-- The captured values, or the place behind what was matched when nothing was captured; nil when it doesn't match.
function lpeg.match(value, text, from, ...)
    from = from or 1
    if from < 0 then from = math.max(#text + from + 1, 1) end
    local run = { text = text, list = {}, extra = { ... }, count = select("#", ...) }
    local to, last = to_pattern(value).read(math.min(from, #text + 1), 0, run)
    if not to then return nil end
    local out, n = {}, 0
    for i = 1, last do run.list[i].open = i end
    for i = last + 1, #run.list do run.list[i] = nil end
    for i = 1, last do n = values(run.list[i], run, out, n) end
    if n == 0 then return to end
    return unpack(out, 1, n)
end

Pattern.match = lpeg.match

return lpeg
