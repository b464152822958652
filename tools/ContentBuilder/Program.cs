using LastCamp.ContentBuilder;

if (args is [string content, string output])
    return Builder.Run(content, output, Console.Error);
if (args is ["--check", string checkedContent])
    return Builder.Check(checkedContent, Console.Error);

Console.Error.WriteLine("usage: ContentBuilder <content> <out> | ContentBuilder --check <content>");
return 2;
