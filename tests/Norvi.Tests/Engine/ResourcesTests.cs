/*
 * Checks Resources against real files in a temporary content folder. The constructor points the
 * static Resources.Folder at that folder before a test runs, so a test writes a file there and
 * loads it by its name without the extension. TestRun supplies the frames that asynchronous loads
 * and releases need, and collects faults and log entries. Picture encodes a sound PNG, and
 * Claiming changes the size such a file states.
 */
using System.Buffers.Binary;
using ICSharpCode.SharpZipLib.Checksum;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using SkiaSharp;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class ResourcesTests : IDisposable
{
    private readonly TemporaryFolder files = new();
    private readonly TestRun run = new(100, 100);

    public ResourcesTests()
    {
        // Makes the content folder along with its Atlases folder, so tests can write into both at
        // once.
        Directory.CreateDirectory(files["content/Atlases"]);
        Resources.Folder = files["content"];
    }

    public void Dispose()
    {
        // The run ends first, while the folder that Resources points to still exists.
        run.Dispose();
        files.Dispose();
    }

    [Fact]
    public void A_picture_is_decoded_once_until_it_is_released()
    {
        File.WriteAllBytes(files["content/Dot.png"], Picture(4, 3));
        var sprite = Resources.Load<Sprite>("Dot");
        Assert.Equal(new(4, 3), sprite!.Size);
        // The same instance comes back, so the asynchronous load takes the sprite that Load has
        // kept and decodes nothing anew.
        Assert.Same(sprite, run.Await(Resources.LoadAsync<Sprite>("Dot")));

        // An image that still shows it goes on without a picture.
        Scene.Root.Children.Add(new SceneObject("image") { Components = { new Image { Sprite = sprite } } });
        Resources.Release("Dot");
        // Draws the image after its sprite was released; the frame has to pass without a fault.
        run.NextFrame();
        Assert.Empty(run.Faults);
        Assert.NotSame(sprite, run.Await(Resources.LoadAsync<Sprite>("Dot")));
    }

    [Fact]
    public void The_pictures_drawn_last_keep_their_pixels_and_the_others_get_them_back_when_they_are_wanted()
    {
        const int side = 1024;
        // A picture of 1024 × 1024 at four bytes a pixel takes 4,194,304 bytes. Two more sprites
        // are loaded than fit the limit, so exactly two must give up their pixels.
        var fitting = (int)(ResourceStore.MostBytesOfSprites / (side * side * 4));
        var file = Picture(side, side);
        var sprites = Enumerable.Range(0, fitting + 2).Select(number =>
        {
            File.WriteAllBytes(files[$"content/{number}.png"], file);
            return Resources.Load<Sprite>($"{number}")!;
        }).ToArray();
        // A scaled copy made from the first sprite's picture. Its handle is checked below, because
        // it has to go together with the pixels it came from.
        var copy = PixelPictures.Scaled(sprites[0].Picture!, 8, 8, SKColors.White);
        foreach (var sprite in sprites[1..])
        {
            // One frame passes before each picture is read, so the order of last use equals the
            // index and sprites 0 and 1 are the oldest.
            run.NextFrame();
            _ = sprite.Picture;
        }

        Resources.ReleaseUnused();
        Assert.Equal(sprites[2..], sprites.Where(sprite => sprite.Bytes > 0));
        Assert.Equal(0, copy.Handle);

        // Reading Picture brings the pixels back on demand, while LoadAsync in the next step does
        // so for the same sprite object.
        Assert.Equal(side, sprites[0].Picture!.Width);
        Assert.Same(sprites[1], run.Await(Resources.LoadAsync<Sprite>("1")));
        Assert.NotEqual(0, sprites[1].Bytes);
    }

    [Fact]
    public void An_atlas_gives_its_sprites_by_name_and_leaves_out_what_lies_outside()
    {
        File.WriteAllBytes(files["content/Atlases/All.png"], Picture(8, 8));
        // The picture is 8 wide. The second row reaches from 6 to 10 and the third has no number
        // for x, so one sprite remains.
        File.WriteAllText(files["content/Atlases/All.tsv"], "name\tx\ty\twidth\theight\nUI/One\t0\t0\t3\t2\nbad\t6\t0\t4\t4\nworse\tx\t0\t4\t4\n");
        var atlas = Resources.Load<SpriteAtlas>("All")!;
        Assert.Equal(new(3, 2), atlas.Find("UI/One")!.Size);
        Assert.Single(atlas.Sprites);
    }

    [Fact]
    public void Bad_pictures_and_missing_ones_give_nothing_and_one_log_line_each()
    {
        var sound = Picture(40, 40);
        File.WriteAllBytes(files["content/Text.png"], "no picture"u8.ToArray());
        File.WriteAllBytes(files["content/Cut.png"], sound[..(sound.Length / 2)]);
        // The header claims 64,008,000 pixels over the data of a 40 × 40 picture, so it must be
        // refused by its size.
        File.WriteAllBytes(files["content/Huge.png"], Claiming(sound, 8_001, 8_000));
        File.WriteAllBytes(files["content/Empty.png"], []);
        foreach (var name in (string[])["Text", "Cut", "Huge", "Empty", "Missing", "Missing"]) Assert.Null(Resources.Load<Sprite>(name));
        // The name is the first quoted part of a message. Missing is asked for twice but listed
        // once, so a repeated failure adds no line.
        Assert.Equal(["Text", "Cut", "Huge", "Empty", "Missing"], run.Entries.Select(entry => entry.Message.Split('"')[1]));
    }

    [Theory]
    [InlineData("""{ "Loud": 1, "Soft": 0.5 }""", new[] { 1, 0.5f })]
    [InlineData("""{ "Loud": "very" }""", null)]
    [InlineData("{", null)]
    public void A_mixer_has_its_groups_volumes_and_a_broken_one_is_none(string text, float[]? volumes)
    {
        File.WriteAllText(files["content/Mixer.json"], text);
        // For a broken file both sides are null, as Load gives no mixer.
        Assert.Equal(volumes, Resources.Load<AudioMixer>("Mixer")?.Groups.Select(group => group.Volume));
        Assert.Equal(volumes is null ? 1 : 0, run.Entries.Count);
    }

    [Theory]
    [InlineData("../secret")]
    [InlineData("a/../../secret")]
    [InlineData("")]
    [InlineData("nul\0")]
    public void No_path_leaves_the_folder(string path)
    {
        File.WriteAllText(files["secret.txt"], "secret");
        File.WriteAllText(files["content/secret.txt"], "open");
        // Shows that the name works inside the folder, so the nulls below come from the paths and
        // not from a failing loader.
        Assert.Equal("open", Resources.Load<string>("secret"));
        Assert.Null(Resources.Load<string>(path));
        Assert.Null(Resources.Load<string>(files["secret"]));
    }

    private static byte[] Picture(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var paint = new SKPaint { Shader = SKShader.CreatePerlinNoiseTurbulence(.3f, .3f, 2, 1) };
        surface.Canvas.DrawPaint(paint);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>The same PNG file with another size in its header.</summary>
    private static byte[] Claiming(byte[] png, int width, int height)
    {
        var changed = png.ToArray();
        // A PNG has 8 bytes of signature, then the length and type of its header chunk, which puts
        // the width at 16 and the height at 20, both big-endian.
        BinaryPrimitives.WriteInt32BigEndian(changed.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(changed.AsSpan(20), height);
        var sum = new Crc32();
        // The checksum covers the 4 bytes of the chunk's type and its 13 bytes of data. Without a
        // new one, a decoder could refuse the file for its checksum before it looks at the size.
        sum.Update(new ArraySegment<byte>(changed, 12, 17));
        BinaryPrimitives.WriteUInt32BigEndian(changed.AsSpan(29), (uint)sum.Value);
        return changed;
    }
}
