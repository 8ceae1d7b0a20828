/*
 * Runs the walk named by the single argument in a new temporary folder, and exits with 0 when it
 * passes, 1 when it throws and 2 when the name is missing or unknown.
 */
using Norvi.Walks;

var walks = new Dictionary<string, Action<string>> { ["main"] = MainWalk.Run, ["tour"] = Tour.Run, ["ten-games"] = TenGames.Run };
if (args is not [var name] || !walks.TryGetValue(name, out var walk))
{
    Console.Error.WriteLine($"Name a walk: {string.Join(", ", walks.Keys)}");
    return 2;
}
var folder = Directory.CreateTempSubdirectory("norvi-walk-").FullName;
try
{
    walk(folder);
    Directory.Delete(folder, recursive: true);
    return 0;
}
catch (Exception fault)
{
    Console.Error.WriteLine($"failed.\n{fault}\nThe walk's files stay in {folder}");
    return 1;
}
