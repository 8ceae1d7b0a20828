using System.Globalization;
using System.Numerics;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Accounts;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>Presses whatever there is, at any moment, and pulls at the window meanwhile.</summary>
internal sealed class AimlessHand(TestApp app, Random chance)
{
    private const string StartButton = "StartGameButton";

    private static readonly Key[] Keys = [Key.Tab, Key.Tab, Key.Return, Key.Space, Key.Left, Key.Right, Key.Up, Key.Down, Key.Backspace, Key.Escape];
    private static readonly (int Width, int Height)[] Sizes = [(1280, 800), (800, 1200), (420, 800), (1920, 1080), (700, 500)];
    private static readonly string[] Links = ["norvione://?lang=4", "norvione://?lang=3&topic=animals"];
    private static readonly string[] Texts = ["fr", "a", AccountRun.Email, AccountRun.Password, "<b>ع {0} '%"];

    /// <summary>What lies above the screen and wants an answer, or null.</summary>
    public static SceneObject? Dialog => LayoutManager.CoreLayout?.GetModal()?.Object ?? WebViewPanel.Current?.Object;

    /// <summary>NORVI_SEED has it press other things than the usual ones.</summary>
    public static int Seed => int.Parse(Environment.GetEnvironmentVariable("NORVI_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>Now and then a link arrives from another program.</summary>
    public bool GetsLinks { get; init; }

    /// <summary>What it has done, oldest first.</summary>
    private List<string> Trail { get; } = [];

    /// <summary>Chance of its own for everything that has a name, so that what happens to one does not change the others.</summary>
    public static Random ChanceFor(string name) => new(name.Aggregate(Seed, (sum, letter) => sum * 31 + letter));

    /// <summary>How to get there again.</summary>
    public override string ToString() => $"Seed {Seed}, by: {string.Join(", ", Trail.TakeLast(60))}";

    /// <summary>Does one thing, and waits: mostly less than anything on the screen takes.</summary>
    public void Act()
    {
        switch (chance.Next(100))
        {
            case < 50 when LayoutManager.CoreLayout is { IsHelp: true } && GameRun.CanUse(StartButton):
                Hold(Middle(StartButton), StartButton, 1);
                break;
            case < 16 when GameRun.CanUse(GameRun.RecordButton):
                Hold(Middle(GameRun.RecordButton), "record", chance.Next(20, 70));
                break;
            case < 16 when Scene.Root.Find<InputField>() is not null:
                FillIn();
                break;
            case < 70:
                Press();
                break;
            case < 74:
                Hold(Anywhere(), "anywhere", chance.Next(10));
                break;
            default:
                Fidget();
                break;
        }
        Wait(chance.Next(3) == 0 ? chance.Next(120) : chance.Next(6));
    }

    /// <summary>Goes back in the middle of a recording, if one can be made.</summary>
    public void BreakOffRecording()
    {
        if (GameRun.CanUse(GameRun.RecordButton)) Hold(Middle(GameRun.RecordButton), "record", 30, () => Press(Key.Escape));
    }

    public void Press(Key key)
    {
        Trail.Add($"{key}");
        app.Host.Send(new KeyPressed(key, true));
        Wait(1);
        app.Host.Send(new KeyPressed(key, false));
        Wait(1);
    }

    public void PressOneOf(IReadOnlyList<Selectable> controls)
    {
        var control = Any(controls);
        control.Object.FindUp<ScrollView>()?.Reveal(control.Object, atOnce: true);
        Wait(1);
        if (!control.Alive) return;
        // Now and then twice.
        var (place, name) = (control.Rect.WorldRect.Center, control.Object.Name);
        for (var left = chance.Next(10) == 0 ? 2 : 1; left > 0; left--) Hold(place, name, chance.Next(3));
    }

    /// <summary>By the clock, which stands still during real work: a busy machine does not change what is pressed next.</summary>
    public void Wait(int frames)
    {
        var end = Clock.Now + (frames - .5) * TestRun.FrameSeconds;
        while (Clock.Now < end && !app.Ended) app.NextFrame();
    }

    /// <summary>Mostly on a control that can be reached, and then seldom on one of the bar, which lead away.</summary>
    private void Press()
    {
        var area = chance.Next(10) > 0 ? Dialog ?? Scene.Root.Find<ModalPanelNoPadding>()?.Object ?? Scene.Root : Scene.Root;
        var controls = area.FindAll<Selectable>()
            .Where(control => control.Interactable && (chance.Next(50) == 0 || control.Object.FindUp<ToolBarPanel>() is null))
            .ToList();
        if (controls.Count > 0) PressOneOf(controls);
    }

    /// <summary>A form is sent only with sense in each of its fields.</summary>
    private void FillIn()
    {
        foreach (var field in Scene.Root.FindAll<InputField>().ToList())
        {
            if (!field.Alive) return;
            var name = field.Object.Name + field.Object.Parent?.Name;
            PressOneOf([field]);
            app.Host.Send(new KeyPressed(Key.A, true, KeyModifiers.Control));
            app.Host.Send(new KeyPressed(Key.A, false, KeyModifiers.Control));
            Type(name.Contains("mail", StringComparison.OrdinalIgnoreCase) ? AccountRun.Email
                : name.Contains("password", StringComparison.OrdinalIgnoreCase) ? AccountRun.Password : Any(Texts));
        }
        Press(Key.Return);
    }

    private void Fidget()
    {
        switch (chance.Next(20))
        {
            case < 10:
                Press(Any(Keys));
                break;
            case < 11 when GetsLinks:
                Trail.Add(Any(Links));
                app.Host.Send(new LinkForwarded(Trail[^1]));
                break;
            case < 14:
                var (width, height) = Any(Sizes);
                Trail.Add($"{width}x{height}");
                if (chance.Next(4) == 0)
                {
                    // By way of a window that is too small to use.
                    app.Host.Resize(299, 300);
                    Wait(chance.Next(30));
                }
                app.Host.Resize(width, height);
                break;
            case < 16:
                Type(Any(Texts));
                break;
            case < 18:
                Trail.Add("scroll");
                app.Host.Send(new PointerScrolled(Anywhere(), new Vector2(0, chance.Next(-9, 9))));
                break;
            case < 19:
                Trail.Add("move");
                app.Host.Send(new PointerMoved(Anywhere()));
                break;
            default:
                Trail.Add("another window");
                app.Host.Send(new FocusChanged(false));
                Wait(chance.Next(30));
                app.Host.Send(new FocusChanged(true));
                break;
        }
    }

    /// <summary>The other hand does not rest during a long press.</summary>
    private void Hold(Vector2 place, string what, int frames, Action? meanwhile = null)
    {
        Trail.Add(what);
        app.Host.Send(new PointerMoved(place));
        app.Host.Send(new PointerPressed(place, PointerButton.Primary, true));
        Wait(frames / 2);
        if (meanwhile is not null) meanwhile();
        else if (frames > 5 && chance.Next(3) == 0) Fidget();
        Wait(frames - frames / 2);
        app.Host.Send(new PointerPressed(place, PointerButton.Primary, false));
    }

    private void Type(string text)
    {
        Trail.Add($"\"{text}\"");
        app.Host.Send(new TextTyped(text));
        Wait(1);
    }

    private static Vector2 Middle(string name) => Scene.Root.Descendants(name).First(item => item.ActiveInHierarchy).Rect.WorldRect.Center;

    private Vector2 Anywhere() => new Vector2(chance.NextSingle(), chance.NextSingle()) * app.Host.PixelSize;

    private T Any<T>(IReadOnlyList<T> items) => items[chance.Next(items.Count)];
}
