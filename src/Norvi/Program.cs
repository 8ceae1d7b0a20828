using System.Numerics;
using Norvi.Core;
using Norvi.Engine;

var drawing = Argument("--drawing=") is { } wanted && Enum.TryParse<WindowDrawing>(wanted, ignoreCase: true, out var found) ? found : WindowDrawing.Best;
try
{
    using var loop = new FrameLoop(new WindowHost("Norvi", new Vector2(1280, 800), drawing));
    StartScenes.Open(Argument("--scene="));
    return loop.Run();
}
catch (NoWindowException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

string? Argument(string name) =>
    args.FirstOrDefault(argument => argument.StartsWith(name, StringComparison.Ordinal))?[name.Length..];
