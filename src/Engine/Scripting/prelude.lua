-- What every script finds when it starts: classes of the game, require, vectors, and a library without files and processes.
-- It runs once, before any script: what it keeps in locals, scripts can neither reach nor replace.

local MARK, fault, report, find_module, find_class, write, find_endless, V2_META, V3_META, V4_META, Q_META, C_META = ...

local error, pairs, rawget, rawset, select, setmetatable, tostring, type = error, pairs, rawget, rawset, select, setmetatable, tostring, type
local concat, sqrt, find, traceback, xpcall = table.concat, math.sqrt, string.find, debug.traceback, xpcall

-- Functions of the game cannot raise errors themselves: they return a mark, and the error is raised here.
local function check(result, ...)
    if result == MARK then error(fault(), 2) end
    return result, ...
end

local by_count = {
    [0] = function(f) return function() local r = f() if r == MARK then error(fault(), 2) end return r end end,
    function(f) return function(a) local r = f(a) if r == MARK then error(fault(), 2) end return r end end,
    function(f) return function(a, b) local r = f(a, b) if r == MARK then error(fault(), 2) end return r end end,
    function(f) return function(a, b, c) local r = f(a, b, c) if r == MARK then error(fault(), 2) end return r end end,
    function(f) return function(a, b, c, d) local r = f(a, b, c, d) if r == MARK then error(fault(), 2) end return r end end,
}

local function wrap(f, count)
    local fixed = by_count[count]
    return fixed and fixed(f) or function(...) return check(f(...)) end
end

-- Errors ----------------------------------------------------------------------------------------------------------------------------

-- Adds the stack to an error, once: a module that failed while it was required has told its own.
local function with_stack(problem)
    if type(problem) ~= "string" then problem = "an error that is no text: " .. tostring(problem) end
    if find(problem, "\nstack traceback:", 1, true) then return problem end
    return traceback(problem, 2)
end

local function reported(ok, ...)
    if ok then return true, ... end
    report((...))
    return false
end

-- Like pcall, but the error is logged and shown to the player as if nobody had caught it.
function try(f, ...) return reported(xpcall(f, with_stack, ...)) end

-- Loops without an end --------------------------------------------------------------------------------------------------------------

local sethook, getinfo, running, real_xpcall = debug.sethook, debug.getinfo, coroutine.running, xpcall
local create, resume, close = coroutine.create, coroutine.resume, coroutine.close

-- Coroutines look up by themselves after so many instructions; in the main one, the game sets the hook when a call takes too long.
local OFTEN <const> = 20000

local main = running()

-- What is told of the call that is being ended, and its number.
local endless, endless_call

local function place()
    for level = 3, 20 do
        local info = getinfo(level, "Sl")
        if not info then break end
        if info.currentline > 0 and info.short_src ~= "prelude" then return info.short_src .. ":" .. info.currentline .. ": " end
    end
    return ""
end

local function end_loop()
    local call = find_endless()
    if call == 0 then
        endless = nil
        return sethook(end_loop, "", running() == main and 0 or OFTEN)
    end
    if call < 0 then return end
    if call ~= endless_call then endless, endless_call = nil, call end
    endless = endless or with_stack(place() .. "endless loop")
    -- From now on at every instruction, or a pcall within the loop would swallow the error.
    sethook(end_loop, "", 1)
    sethook(main, end_loop, "", 1)
    error(endless, 0)
end

-- No hook works while an error is handled, so a handler that loops must not be called for the error that ends it.
function _ENV.xpcall(f, handler, ...)
    return real_xpcall(f, function(problem)
        if endless and problem == endless then return problem end
        return handler(problem)
    end, ...)
end

function coroutine.create(f)
    local made = create(f)
    sethook(made, end_loop, "", endless and 1 or OFTEN)
    return made
end

local function passed_on(made, ok, ...)
    if ok then return ... end
    close(made)
    error((...), 0)
end

function coroutine.wrap(f)
    local made = coroutine.create(f)
    return function(...) return passed_on(made, resume(made, ...)) end
end

-- Classes ---------------------------------------------------------------------------------------------------------------------------

local class

local function inherit(own, from)
    for name, member in pairs(from) do
        if own[name] == nil then own[name] = member end
    end
end

local function make_class(name, parent, methods, getters, setters, fields, static_getters, static_setters, counts, free, show)
    for member, f in pairs(methods) do methods[member] = wrap(f, counts[member]) end
    if fields.New then fields.New = wrap(fields.New) end
    if parent then
        inherit(methods, parent.methods)
        inherit(getters, parent.getters)
        inherit(setters, parent.setters)
    end
    for member, f in pairs(methods) do fields[member] = f end

    local items = fields.__items and methods.Get
    local meta = { methods = methods, getters = getters, setters = setters, table = fields, __gc = free, __name = name, __metatable = name }

    function meta.__index(object, key)
        local method = methods[key]
        if method then return method end
        local get = getters[key]
        if get then
            local value = get(object)
            if value == MARK then error(fault(), 2) end
            return value
        end
        if items then return items(object, key) end
    end

    function meta.__newindex(object, key, value)
        local set = setters[key]
        if not set then
            if items then return methods.Set(object, key, value) end
            error(name .. " has no " .. tostring(key) .. " to set", 2)
        end
        if set(object, value) == MARK then error(fault(), 2) end
    end

    function meta.__tostring(object) return check(show(object)) end

    function meta.__len(object) return getters.Count and check(getters.Count(object)) or 0 end

    setmetatable(fields, {
        __metatable = name,
        __call = function(_, ...)
            if not fields.New then error(name .. " cannot be made by scripts", 2) end
            return fields.New(...)
        end,
        __index = function(_, key)
            local get = static_getters[key]
            if get then return check(get()) end
            local inner = type(key) == "string" and class(name .. "." .. key)
            if inner then rawset(fields, key, inner) end
            return inner or (parent and parent.table[key]) or nil
        end,
        __newindex = function(_, key, value)
            local set = static_setters[key]
            if not set then error(name .. " has no " .. tostring(key) .. " to set", 2) end
            check(set(value))
        end,
    })
    return meta
end

function class(name, is_module)
    local found = check(find_class(name, is_module))
    if found == true then
        return setmetatable({}, {
            __metatable = name,
            __index = function(outer, key)
                local inner = type(key) == "string" and class(name .. "." .. key) or nil
                rawset(outer, key, inner)
                return inner
            end,
        })
    end
    return found and found.table
end

-- Sandbox ---------------------------------------------------------------------------------------------------------------------------

local load_text, collectgarbage = load, collectgarbage

local function read_all(next_part)
    local parts = {}
    for part in next_part do
        if part == "" then break end
        parts[#parts + 1] = part
    end
    return concat(parts)
end

function load(text, name, _, ...)
    if type(text) == "function" then text = read_all(text) end
    return load_text(text, name, "t", ...)
end

-- A finalizer would run at any moment, also in the middle of the game's own work on the script's tables.
function _ENV.setmetatable(t, meta)
    if type(meta) == "table" and rawget(meta, "__gc") ~= nil then error("scripts can't have finalizers", 2) end
    return setmetatable(t, meta)
end

debug = { traceback = traceback }
os = { time = os.time, clock = os.clock, date = os.date, difftime = os.difftime }
dofile, loadfile, string.dump, warn = nil, nil, nil, nil
getmetatable("").__metatable = "string"

function print(...)
    local parts = {}
    for i = 1, select("#", ...) do parts[i] = tostring((select(i, ...))) end
    write(concat(parts, "\t"))
end

collectgarbage("generational")
_ENV.collectgarbage = function(kind) if kind == "count" or kind == nil or kind == "collect" then return collectgarbage(kind) end return 0 end

-- Modules ---------------------------------------------------------------------------------------------------------------------------

local struct = {}

-- The format letters of this module are older than those of string.pack: its "s" ends with a zero.
local function translate(format) return (format:gsub("s", "z"):gsub("!(%d*)", "!%1")) end

function struct.pack(format, ...) return string.pack(translate(format), ...) end
function struct.unpack(format, text, from) return string.unpack(translate(format), text, from) end
function struct.size(format) return string.packsize(translate(format)) end

local loaded = { _G = _G, string = string, table = table, math = math, utf8 = utf8, coroutine = coroutine, os = os, debug = debug, struct = struct }
local loading = {}

package = { loaded = loaded, preload = {} }

local function open(name)
    local preload = package.preload[name]
    if preload then return preload(name) end
    local module = class(name, true)
    if module then return module end
    local text, place = check(find_module(name))
    if not text then error("there is no module '" .. name .. "'", 4) end
    local run, problem = load_text(text, "@" .. place, "t")
    if not run then error(problem, 0) end
    return run(name, place)
end

function require(name)
    local module = loaded[name]
    if module ~= nil then return module end
    if loading[name] then error("the modules '" .. name .. "' and another one require each other", 2) end
    loading[name] = true
    local ok, result = xpcall(open, with_stack, name)
    loading[name] = nil
    if not ok then error(result, 0) end
    if result == nil then result = loaded[name] end
    if result == nil then result = true end
    loaded[name] = result
    return result
end

-- Vectors, rotations and colours ------------------------------------------------------------------------------------------------------

local function value_class(meta, name, new, fields)
    local members = setmetatable({ New = new }, { __call = function(_, ...) return new(...) end, __metatable = name })
    _G[name], meta.__index, meta.__name, meta.__metatable = members, members, name, name
    function meta.__eq(a, b)
        for _, f in pairs(fields) do if a[f] ~= b[f] then return false end end
        return true
    end
    function meta.__tostring(v)
        local parts = {}
        for i, f in pairs(fields) do parts[i] = tostring(v[f]) end
        return "(" .. concat(parts, ", ") .. ")"
    end
    return members
end

local function v2(x, y) return setmetatable({ x = x or 0, y = y or 0 }, V2_META) end
local function v3(x, y, z) return setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, V3_META) end
local function v4(x, y, z, w) return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, V4_META) end
local function q(x, y, z, w) return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 1 }, Q_META) end
local function c(r, g, b, a) return setmetatable({ r = r or 0, g = g or 0, b = b or 0, a = a or 1 }, C_META) end

local V2 = value_class(V2_META, "Vector2", v2, { "x", "y" })
local V3 = value_class(V3_META, "Vector3", v3, { "x", "y", "z" })
value_class(V4_META, "Vector4", v4, { "x", "y", "z", "w" })
local Q = value_class(Q_META, "Quaternion", q, { "x", "y", "z", "w" })
local C = value_class(C_META, "Color", c, { "r", "g", "b", "a" })

function V2_META.__add(a, b) return v2(a.x + b.x, a.y + b.y) end
function V2_META.__sub(a, b) return v2(a.x - b.x, a.y - b.y) end
function V2_META.__unm(a) return v2(-a.x, -a.y) end
function V2_META.__div(a, n) return v2(a.x / n, a.y / n) end
function V2_META.__mul(a, b)
    if type(a) == "number" then a, b = b, a end
    return v2(a.x * b, a.y * b)
end
function V2.Length(a) return sqrt(a.x * a.x + a.y * a.y) end
function V2.Distance(a, b) return V2.Length(a - b) end

function V3_META.__add(a, b) return v3(a.x + b.x, a.y + b.y, a.z + b.z) end
function V3_META.__sub(a, b) return v3(a.x - b.x, a.y - b.y, a.z - b.z) end
function V3_META.__unm(a) return v3(-a.x, -a.y, -a.z) end
function V3_META.__div(a, n) return v3(a.x / n, a.y / n, a.z / n) end
function V3_META.__mul(a, b)
    if type(a) == "number" then a, b = b, a end
    return v3(a.x * b, a.y * b, a.z * b)
end
function V3.Dot(a, b) return a.x * b.x + a.y * b.y + a.z * b.z end
function V3.Cross(a, b) return v3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x) end
function V3.Length(a) return sqrt(a.x * a.x + a.y * a.y + a.z * a.z) end
function V3.Distance(a, b) return V3.Length(a - b) end
function V3.Lerp(a, b, t) return a + (b - a) * math.min(1, math.max(0, t)) end
function V3.Normalize(a)
    local length = V3.Length(a)
    return length < 1e-5 and v3() or a / length
end

-- Pitch, yaw and roll in degrees, the roll first.
function Q.Euler(x, y, z)
    local half = math.pi / 360
    local sx, cx, sy, cy, sz, cz = math.sin(x * half), math.cos(x * half), math.sin(y * half), math.cos(y * half), math.sin(z * half), math.cos(z * half)
    return q(cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz, cy * cx * cz + sy * sx * sz)
end
function Q.Inverse(a) return q(-a.x, -a.y, -a.z, a.w) end
function Q_META.__mul(a, b)
    if b.w == nil then
        local axis = v3(a.x, a.y, a.z)
        local twice = V3.Cross(axis, b) * 2
        return b + twice * a.w + V3.Cross(axis, twice)
    end
    return q(a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
        a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z)
end

function C.Lerp(a, b, t)
    t = math.min(1, math.max(0, t))
    return c(a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t)
end

-- A name that no script defined may be a class of the game.
setmetatable(_G, {
    __metatable = "_G",
    __index = function(_, name)
        local found = type(name) == "string" and class(name) or nil
        if found then rawset(_G, name, found) end
        return found
    end,
})

-- The game takes the hook over from here.
sethook(end_loop, "", OFTEN)

return {
    build = make_class,
    collect = collectgarbage,
    index = function(t, key) return t[key] end,
    require = require,
    trace = traceback,
}, with_stack
