namespace Norvi.Walks; internal static class Tour { public static void Run(string f) { } }
