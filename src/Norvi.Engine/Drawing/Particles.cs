/*
 * Emit rolls the random values of each particle once and keeps them in a list, with a time of
 * birth that may still lie ahead. OnUpdate drops those whose life is over and asks for a repaint
 * as long as the list held any. Paint works out place, speed and fade from the age at the frame's
 * time and changes no particle, so painting twice in a frame gives the same picture. Places count
 * y upwards until PaintOne turns them over.
 */
using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// Draws many small things that fly: confetti, sparks. Where each of them is follows from its age alone, so that a slow frame
/// changes nothing, and every one is a single stroke of the brush.
/// </summary>
public sealed class Particles : Graphic
{
    private const float StreakSeconds = .045f;

    private readonly List<Particle> flying = [];

    public Particles() => TakesPointer = false;

    /// <summary>How many there are, with those that have not started yet.</summary>
    public int Count => flying.Count;

    /// <summary>They fly where they like.</summary>
    public override float Overhang => flying.Count > 0 ? 10_000 : 0;

    public void Emit(IEnumerable<ParticleBurst> bursts)
    {
        foreach (var burst in bursts) Emit(burst);
    }

    public void Emit(ParticleBurst burst)
    {
        for (var index = 0; index < burst.Count; index++) flying.Add(Start(burst));
        Repaint();
    }

    /// <summary>Takes away all particles at once.</summary>
    public void Clear()
    {
        flying.Clear();
        Repaint();
    }

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        var now = Clock.FrameTime;
        for (var index = 0; index < flying.Count; index++)
        {
            var particle = flying[index];
            // Subtracted as doubles and only then narrowed, so ages stay exact however large the
            // clock's time has grown.
            var age = (float)(now - particle.Born);
            // A negative age means that the delay is still running.
            if (age >= 0 && age < particle.Life) PaintOne(canvas, size.Y, particle, age, paintColor);
        }
    }

    protected override void OnUpdate()
    {
        if (flying.Count == 0) return;
        var now = Clock.FrameTime;
        // Particles not yet born have a negative age here and stay.
        flying.RemoveAll(particle => now - particle.Born >= particle.Life);
        // Also needed when the last one has just gone, or it would stay in the picture: the next
        // update returns early.
        Repaint();
    }

    protected override void OnDisable() => flying.Clear();

    private static Particle Start(ParticleBurst burst)
    {
        // With a direction of 90 and a fan of 60 the angle lies between 60 and 120 degrees, here
        // turned into radians.
        var direction = (burst.Direction + Dice.Between(-burst.Fan / 2, burst.Fan / 2)) * MathF.PI / 180;
        return new Particle(
            Clock.FrameTime + burst.Delay + Dice.Between(0, burst.Duration),
            Between(burst.Life),
            burst.From + burst.Area * new Vector2(Dice.Between(0, 1), Dice.Between(0, 1)),
            Between(burst.Speed) * new Vector2(MathF.Cos(direction), MathF.Sin(direction)),
            Between(burst.Size),
            Dice.Between(-burst.Turns, burst.Turns) * MathF.Tau,
            Dice.Between(0, MathF.Tau),
            burst.Shapes[Dice.Next(burst.Shapes.Count)],
            burst.Colors[Dice.Next(burst.Colors.Count)],
            burst);
    }

    private static float Between((float Least, float Most) range) => Dice.Between(range.Least, range.Most);

    private static void PaintOne(SKCanvas canvas, float height, in Particle particle, float age, Color paintColor)
    {
        var (place, speed) = particle.At(age);
        // The canvas counts downwards.
        var (x, y) = (place.X, height - place.Y);
        // With a life of 2 and FadeAfter .8 the last .4 seconds fade: at age 1.8 half is left. The
        // lower bound avoids dividing by zero when FadeAfter is 1.
        var fade = Math.Clamp((particle.Life - age) / Math.Max(particle.Life * (1 - particle.Burst.FadeAfter), .001f), 0, 1);
        var color = particle.Color * paintColor;
        color = color.WithAlpha(color.A * fade);
        switch (particle.Shape)
        {
            case ParticleShape.Paper:
                var angle = particle.Phase + particle.Spin * age;
                var half = particle.Size / 2 * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
                // Seen from the side a sheet is thin.
                var width = particle.Size * (.12f + .48f * MathF.Abs(MathF.Cos(particle.Phase + 1.7f * particle.Spin * age)));
                canvas.DrawLine(x - half.X, y - half.Y, x + half.X, y + half.Y, Brushes.Stroke(color, width, roundEnds: false));
                break;
            case ParticleShape.Streak:
                // At 200 units a second the streak is 9 units long. Its tail lies behind the
                // particle, hence minus in x but plus in y, which is turned over on the canvas.
                var tail = speed * StreakSeconds;
                canvas.DrawLine(x, y, x - tail.X, y + tail.Y, Brushes.Stroke(color, particle.Size, roundEnds: true));
                break;
            default:
                canvas.DrawCircle(x, y, particle.Size / 2, Brushes.Fill(color));
                break;
        }
    }

    private readonly record struct Particle(
        double Born, float Life, Vector2 From, Vector2 Speed, float Size, float Spin, float Phase,
        ParticleShape Shape, Color Color, ParticleBurst Burst)
    {
        /// <summary>
        /// The speed leaves out the sway, so a streak doesn't swing with it.
        /// </summary>
        public (Vector2 Place, Vector2 Speed) At(float age)
        {
            var (drag, gravity) = (Burst.Drag, new Vector2(0, -Burst.Gravity));
            // Taking off the sine of the phase makes the sway zero at age 0, so the particle
            // starts exactly at From.
            var sway = new Vector2(Burst.Sway * (MathF.Sin(Phase + 3 * age) - MathF.Sin(Phase)), 0);
            // Without drag the formulas below would divide by zero.
            if (drag <= 0) return (From + Speed * age + gravity * (age * age / 2) + sway, Speed + gravity * age);
            var left = MathF.Exp(-drag * age);
            // Seconds of flight at full speed that would lead equally far: with a drag of 2, after
            // one second, about .43. It nears 1 / drag, so a fall levels off at gravity / drag.
            var way = (1 - left) / drag;
            return (From + Speed * way + gravity / drag * (age - way) + sway, Speed * left + gravity * way);
        }
    }
}
