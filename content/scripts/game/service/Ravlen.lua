-- The plan of Ravlen stones: ultimate, three buffs, weapon buff.
RavlenService = {}

function RavlenService:getCurPlanSkills() return { 0, 1, 3, 5, 7 } end
