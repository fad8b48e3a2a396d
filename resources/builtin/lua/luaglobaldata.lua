-- What the scripts of all panels share while a character is in the game.

function OnCreate()
    _G.GlobalData = {}
end

function OnDestroy()
    _G.GlobalData = nil
end
