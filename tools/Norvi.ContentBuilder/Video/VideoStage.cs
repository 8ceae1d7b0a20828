using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;
using SkiaSharp;

namespace Norvi.ContentBuilder.Video;

/// <summary>Draws the pictures of a video: who speaks stands before a quiet landscape, beside a card with what is said.</summary>
public sealed class VideoStage(IconPackages icons, Topic topic, VideoKind kind) : IDisposable
{
    public const int Width = 640, Height = 360;

    private readonly Dictionary<string, SKImage> drawn = [];

    // One speaker stands left of a large card. Two stand at the sides, with a smaller card above their heads.
    private readonly (float X, float Size) woman = kind == VideoKind.Phrase ? (196, 272) : (118, 226);
    private readonly (float X, float Size) man = kind == VideoKind.Phrase ? (196, 272) : (522, 226);
    private readonly SKRect card = kind == VideoKind.Phrase ? new SKRect(332, 52, 592, 246) : new SKRect(222, 28, 418, 186);

    /// <param name="line">The line whose picture is seen.</param>
    /// <param name="speaks">Whether it is being spoken, which makes the card a speech balloon.</param>
    /// <param name="lift">By how much the speaker is raised; moving a little, a drawn person seems to speak.</param>
    public byte[] Draw(Line line, bool speaks, int lift)
    {
        using var drawing = new Drawing(Width, Height);
        DrawLandscape(drawing.Canvas);
        if (kind == VideoKind.Dialogue || line.Speaker == Speaker.Woman)
            DrawSpeaker(drawing.Canvas, Speaker.Woman, woman, line.Speaker == Speaker.Woman ? lift : 0);
        if (kind == VideoKind.Dialogue || line.Speaker == Speaker.Man)
            DrawSpeaker(drawing.Canvas, Speaker.Man, man, line.Speaker == Speaker.Man ? lift : 0);
        DrawCard(drawing.Canvas, speaks, tailAtRight: kind == VideoKind.Dialogue && line.Speaker == Speaker.Man);
        var picture = Icon(line.Phrase.Picture, (int)(card.Height * 0.72f));
        var corner = new SKPoint(card.MidX - (picture.Width / 2f), card.MidY - (picture.Height / 2f));
        drawing.Canvas.DrawImage(picture, corner, SKSamplingOptions.Default);
        using var finished = drawing.Finish();
        using var pixels = finished.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }

    public void Dispose()
    {
        foreach (var image in drawn.Values)
            image.Dispose();
    }

    private static void DrawLandscape(SKCanvas canvas)
    {
        SKColor[] colours = [SKColor.Parse("#dbeafb"), SKColor.Parse("#f4f8fd")];
        using var sky = new SKPaint();
        sky.Shader = SKShader.CreateLinearGradient(default, new SKPoint(0, Height), colours, SKShaderTileMode.Clamp);
        canvas.DrawPaint(sky);
        using var hill = new SKPaint { Color = SKColor.Parse("#c8ddf2"), IsAntialias = true };
        canvas.DrawOval(Width / 2f, Height + 56, 440, 120, hill);
    }

    private void DrawSpeaker(SKCanvas canvas, Speaker speaker, (float X, float Size) place, int lift)
    {
        var image = Icon(topic.Speakers[(int)speaker], (int)place.Size);
        canvas.Save();
        canvas.Translate(place.X, Height - (image.Height * 0.9f) - lift); // The lower edge cuts the body.
        if (place.X > Width / 2f)
            canvas.Scale(-1, 1);
        canvas.DrawImage(image, -image.Width / 2f, 0, SKSamplingOptions.Default);
        canvas.Restore();
    }

    private void DrawCard(SKCanvas canvas, bool speaks, bool tailAtRight)
    {
        const float round = 28, tail = 5;
        using var shape = new SKRoundRect();
        var corner = new SKPoint(round, round);
        var pointed = new SKPoint(tail, tail);
        var (right, left) = !speaks ? (corner, corner) : tailAtRight ? (pointed, corner) : (corner, pointed);
        shape.SetRectRadii(card, [corner, corner, right, left]);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha((byte)(speaks ? 255 : 130)) };
        if (speaks)
            paint.ImageFilter = SKImageFilter.CreateDropShadow(0, 5, 8, 8, new SKColor(38, 50, 84, 40));
        canvas.DrawRoundRect(shape, paint);
    }

    private SKImage Icon(string name, int size)
    {
        if (!drawn.TryGetValue(name, out var image))
        {
            using var drawing = new Drawing(size, size);
            drawing.Lay(icons.Svg("fluent-emoji-flat:" + name), SKRect.Create(size, size));
            image = drawn[name] = drawing.Finish();
        }

        return image;
    }
}
