/*
 * Picks one job by the number and form of the arguments and returns its exit code. The patterns
 * are tried from top to bottom; what fits none of them gets the usage text on the error stream and
 * code 2.
 */
using LastCamp.ContentBuilder;

if (args is ["--check", string checkedContent])
    return Builder.Check(checkedContent, Console.Error);
if (args is ["--key", string newKey])
    return KeyFile.Make(newKey, Console.Out, Console.Error);
if (args is ["--publish", string key, string published, string result])
    return Builder.Publish(published, result, key, Console.Error);
if (args is ["--program", string folder, string built])
{
    ProgramFolder.Fill(folder, new PackagedBuild(built));
    return 0;
}
if (args is ["--map", string mapContent, string map, string picture])
    return MapSight.Print(mapContent, map, picture, Console.Error);
// A leading dash is refused here, so that a mistyped option such as "--chek x" ends at the usage
// text and is not taken for a content folder.
if (args is [string content, string output] && !content.StartsWith('-'))
{
    int code = Builder.Run(content, output, Console.Error);
    // The report follows only a build that succeeded, and doesn't change the exit code.
    if (code == 0)
        Translations.Report(content, Console.Out);
    return code;
}

Console.Error.WriteLine("""
    usage: ContentBuilder <content> <out>                  builds what changed
           ContentBuilder --check <content>                only looks for mistakes
           ContentBuilder --map <content> <map> <picture>  draws a map from above
           ContentBuilder --program <folder> <out>         copies what players get with the program, without what they fetch on demand
           ContentBuilder --key <file>                     makes a key for signing
           ContentBuilder --publish <key> <content> <out>  builds, and offers the result in <out>/Web
    """);
return 2;
