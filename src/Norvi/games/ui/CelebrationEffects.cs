/*
 * Describes confetti and fireworks as sequences of ParticleBurst values for other code to play;
 * nothing is drawn here. Each sequence is built while the caller walks through it, so going
 * through the same fireworks twice draws new random places and colours. Fireworks pairs a Rocket
 * with an Explosion through a shared place, time and colour, and the variants are copies of a base
 * burst made with "with". Heights count upwards from the lower edge, and directions are degrees,
 * with 270 pointing down.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>What flies about when there is something to celebrate. Lengths are units of an area of the given size.</summary>
internal static class CelebrationEffects
{
    private static readonly Color[] Colors =
    [
        NorviColorPallette.Blue, NorviColorPallette.Crimson, NorviColorPallette.Purple, NorviColorPallette.Turqoise,
        NorviColorPallette.Green, NorviColorPallette.Yellow,
    ];

    /// <summary>Where rockets burst, from left to right: beside the card that lies in the middle.</summary>
    private static readonly float[] Places = [.15f, .85f, .2f];

    /// <summary>Two guns at the sides shoot coloured paper over the screen, and more of it comes down from above.</summary>
    public static IEnumerable<ParticleBurst> Confetti(Vector2 size)
    {
        // Only a base for the three bursts below and not yielded itself. A value changed here
        // reaches both guns, and the falling paper too unless that one sets its own.
        var paper = new ParticleBurst
        {
            Count = 70,
            Duration = .25f,
            Shapes = [ParticleShape.Paper, ParticleShape.Paper, ParticleShape.Disc],
            Colors = Colors,
            Size = (9, 15),
            Life = (3.5f, 6),
            Gravity = 380,
            Drag = 1.9f,
            Turns = 1.4f,
            Sway = 14,
        };
        // Ties the speed to the height of the area: at a height of 1000 the paper leaves the guns
        // at 910 to 2600.
        var reach = size.Y * 2.6f;
        // The guns stand 10 units outside the area, so the paper flies in from beyond the edge.
        // 118 is 180 - 62, which makes the right gun the mirror image of the left.
        var gun = paper with { From = new Vector2(-10, size.Y * .15f), Direction = 62, Fan = 44, Speed = (reach * .35f, reach) };
        yield return gun;
        yield return gun with { From = new Vector2(size.X + 10, size.Y * .15f), Direction = 118 };
        // Copied from paper and not from gun, so it keeps the common size, gravity and drag. It
        // starts 15 units above the upper edge over the whole width, and drifts down slowly after
        // the guns have begun.
        yield return paper with
        {
            Count = 90,
            From = new Vector2(0, size.Y + 15),
            Area = new Vector2(size.X, 0),
            Delay = .3f,
            Duration = 2.4f,
            Direction = 270,
            Fan = 60,
            Speed = (40, 160),
        };
    }

    /// <param name="size">Of the area.</param>
    /// <param name="explosions">Seconds from now. A rocket rises before each.</param>
    public static IEnumerable<ParticleBurst> Fireworks(Vector2 size, params float[] explosions)
    {
        // More explosions than places begin again at the first: the fourth uses .15, as the first
        // does. With no explosions the sequence is empty.
        for (var index = 0; index < explosions.Length; index++)
        {
            var place = size * new Vector2(Places[index % Places.Length] + Dice.Between(-.04f, .04f), Dice.Between(.66f, .8f));
            // Drawn once for each explosion, so that the rocket and the ball it becomes have the
            // same colour.
            var color = AnyColor();
            foreach (var burst in Rocket(place, explosions[index], color)) yield return burst;
            foreach (var burst in Explosion(place, explosions[index], color, size.Y)) yield return burst;
        }
    }

    /// <summary>
    /// The rocket sets off 1.1 seconds before arrival, so an arrival earlier than that gives a
    /// negative Delay.
    /// </summary>
    private static IEnumerable<ParticleBurst> Rocket(Vector2 target, float arrival, Color color)
    {
        const float flight = 1.1f;
        const int sparks = 16;
        // Slows down so much that it nearly stands still where it bursts.
        var gravity = 1.8f * target.Y / (flight * flight);
        // The two factors belong together: after the whole flight the height is 1.9 - 1.8 / 2 = 1
        // times the target's. For a target at 605, speed is 1045 and gravity 900; after 1.1
        // seconds the rocket is at 1149.5 - 544.5 = 605, and its speed has fallen to 55.
        var speed = 1.9f * target.Y / flight;
        // Lives just as long as the flight, so it goes out at the moment the explosion begins.
        yield return new ParticleBurst
        {
            Count = 1,
            From = target with { Y = 0 },
            Delay = arrival - flight,
            Fan = 0,
            Speed = (speed, speed),
            Gravity = gravity,
            Life = (flight, flight),
            Size = (5, 5),
            Shapes = [ParticleShape.Streak],
            Colors = [color],
            FadeAfter = 1,
        };
        // The trail doesn't follow the rocket but works out its path again with the same formula,
        // so a change to the rocket's motion has to be made here too. Spark 8 of 16 comes at .55
        // seconds, at about 72% of the height.
        for (var spark = 0; spark < sparks; spark++)
        {
            var time = flight * spark / sparks;
            yield return new ParticleBurst
            {
                Count = 2,
                From = new Vector2(target.X, speed * time - gravity * time * time / 2),
                Delay = arrival - flight + time,
                Direction = 270,
                Fan = 70,
                Speed = (20, 90),
                Life = (.3f, .7f),
                Size = (2, 4),
                Colors = [color, NorviColorPallette.Yellow],
                FadeAfter = 0,
            };
        }
    }

    private static IEnumerable<ParticleBurst> Explosion(Vector2 place, float time, Color color, float height)
    {
        // Speeds are shares of the area's height, so the ball grows with the screen, while gravity
        // and drag stay fixed.
        var ball = new ParticleBurst
        {
            Count = 110,
            From = place,
            Delay = time,
            Speed = (height * .75f, height * .95f),
            Gravity = 160,
            Drag = 2.6f,
            Life = (1.2f, 1.9f),
            Size = (3, 4.5f),
            Shapes = [ParticleShape.Streak],
            Colors = [color],
            FadeAfter = .55f,
        };
        yield return ball;
        // A slower, smaller core inside the ball. Its colour is drawn anew and may by chance be
        // the same.
        yield return ball with { Count = 45, Speed = (height * .3f, height * .5f), Colors = [AnyColor()] };
        // A late glitter, .35 seconds after the ball; gravity, drag and fading are taken over from
        // it.
        yield return ball with
        {
            Count = 40,
            Delay = time + .35f,
            Speed = (height * .2f, height * .9f),
            Life = (.8f, 1.9f),
            Size = (2, 4),
            Shapes = [ParticleShape.Disc],
            Colors = [NorviColorPallette.Yellow, color],
        };
    }

    private static Color AnyColor() => Colors[Dice.Next(Colors.Length)];
}
