namespace Norvi.util;

/// <summary>The names by which the operating system and the service know the program.</summary>
public static class Product
{
    public const string Company = "Norvi";
    public const string Name = "Norvi";
}
