-- Tells why the battle stands still before the link to it counts as lost.
return require("view/Base").new("Silent", "news")
