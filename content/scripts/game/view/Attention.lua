-- Tells what the player is looking at: the widget that the pointer moved onto, or that keys brought the focus to.
local Attention = {}
Attention.__index = Attention

-- "changed" gets the subject of that widget, or nil for none.
function Attention.new(changed)
    return setmetatable({ changed = changed, subjects = {}, pointer = Input.MousePosition, selected = UI.Selected }, Attention)
end

function Attention:watch(node, subject) self.subjects[Utils.AddMissingComponent(node, "UIRect")] = subject end

-- What is watched from now on may lie where the player looks already.
function Attention:forget() self.subjects, self.subject, self.isNew = {}, nil, true end

-- Until pointer or focus move again.
function Attention:lookAway()
    self.place, self.subject = nil, nil
    self.changed(nil)
end

function Attention:update()
    local pointer, selected = Input.MousePosition, UI.Selected
    local moved = pointer.x ~= self.pointer.x or pointer.y ~= self.pointer.y
    local place = moved and pointer or selected ~= self.selected and selected and selected.Position
    self.pointer, self.selected = pointer, selected
    if place then self.place = { x = place.x, y = place.y } end
    if not self.place or not place and not self.isNew then return end
    self.isNew = false
    local subject = self:subjectAt(self.place)
    if subject == self.subject then return end
    self.subject = subject
    self.changed(subject)
end

function Attention:subjectAt(place)
    for rect, subject in pairs(self.subjects) do
        if rect.Running and rect:Contains(place) then return subject end
    end
end

return Attention
