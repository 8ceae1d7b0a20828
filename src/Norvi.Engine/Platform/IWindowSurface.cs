namespace Norvi.Engine;

/// <summary>What a window's picture is drawn on.</summary>
internal interface IWindowSurface : IDisposable
{
    void Draw(int width, int height, PaintFrame paint);
}
