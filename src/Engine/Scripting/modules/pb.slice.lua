-- Reads the pieces of a message one by one: what scripts know as "pb.slice". The letters are those of "pb.buffer".
local conv = require "pb.conv"
local byte, sub, unpack = string.byte, string.sub, string.unpack

local Slice = {}
Slice.__index, Slice.__name, Slice.__metatable = Slice, "slice", "slice"

local function varying(self)
    local value, shift = 0, 0
    while true do
        local b = byte(self.text, self.at)
        if not b or self.at > self.last or shift > 63 then error("the message ends too early", 0) end
        self.at = self.at + 1
        value = value | (b & 127) << shift
        if b < 128 then return value end
        shift = shift + 7
    end
end

local function piece(self, length)
    if length < 0 or self.at + length - 1 > self.last then error("the message ends too early", 0) end
    self.at = self.at + length
    return sub(self.text, self.at - length, self.at - 1)
end

local function fixed(format, length) return function(self) return (unpack(format, piece(self, length))) end end

local readers = {
    v = varying, s = function(self) return piece(self, varying(self)) end, b = function(self) return varying(self) ~= 0 end,
    i = function(self) return conv.decode_int32(varying(self)) end, u = function(self) return conv.decode_uint32(varying(self)) end,
    j = function(self) return conv.decode_sint32(varying(self)) end,
    I = varying, U = varying, J = function(self) return conv.decode_sint64(varying(self)) end,
    d = fixed("<I4", 4), x = fixed("<I4", 4), y = fixed("<i4", 4), f = fixed("<f", 4),
    q = fixed("<i8", 8), X = fixed("<i8", 8), Y = fixed("<i8", 8), F = fixed("<d", 8),
}

-- Each letter reads a value; "c" takes the length of its text from the arguments, "@" gives the place.
function Slice:unpack(format, ...)
    local found, used, rest = {}, 0, { ... }
    for letter in format:gmatch "." do
        if letter == "c" then
            used = used + 1
            found[#found + 1] = piece(self, rest[used])
        elseif letter == "@" then
            found[#found + 1] = self.at - self.first + 1
        elseif readers[letter] then
            found[#found + 1] = readers[letter](self)
        else
            error("there is no format '" .. letter .. "'", 2)
        end
    end
    return table.unpack(found)
end

function Slice:reset(text)
    self.text = text or self.text
    self.first, self.at, self.last = 1, 1, #self.text
    return self
end

function Slice:__len() return self.last - self.at + 1 end

return {
    new = function(text) return setmetatable({}, Slice):reset(text or "") end,
    unpack = function(text, format, ...) return setmetatable({}, Slice):reset(text):unpack(format, ...) end,
}
