using LastCamp.ContentBuilder;

if (args is [string content, string output])
    return Builder.Run(content, output, Console.Error);
if (args is ["--check", string checkedContent])
    return Builder.Check(checkedContent, Console.Error);
if (args is ["--map", string mapContent, string map, string picture])
    return MapSight.Print(mapContent, map, picture, Console.Error);

Console.Error.WriteLine("usage: ContentBuilder <content> <out> | ContentBuilder --check <content> | ContentBuilder --map <content> <map> <picture>");
return 2;
