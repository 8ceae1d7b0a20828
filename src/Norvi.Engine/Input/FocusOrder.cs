using System.Numerics;

namespace Norvi.Engine;

/// <summary>The order of the controls on the screen, by where they lie.</summary>
internal static class FocusOrder
{
    /// <summary>A control, or a scroll view with all that is in it, seen or not.</summary>
    private sealed record Unit(Rect Place, List<SceneObject> Controls);

    /// <summary>As one reads: rows from the top, each from the left; columns that stand side by side one after the other.</summary>
    public static List<SceneObject> Find() => Sort(Scene.Root);

    public static SceneObject? Neighbour(SceneObject from, Vector2 direction)
    {
        var place = from.Rect.WorldRect;
        // From the edge on that side, so that what lies beside the control does not count.
        var start = place.Center + Vector2.Normalize(direction) * place.Size / 2;
        SceneObject? nearest = null;
        var best = 0f;
        foreach (var candidate in Find())
        {
            if (candidate == from) continue;
            var way = candidate.Rect.WorldRect.Center - start;
            var ahead = Vector2.Dot(way, direction);
            if (ahead <= 0) continue;
            // Near ones first, and of those the ones straight ahead.
            var score = ahead / way.LengthSquared();
            if (score <= best) continue;
            best = score;
            nearest = candidate;
        }
        return nearest;
    }

    private static List<SceneObject> Sort(SceneObject around)
    {
        var units = new List<Unit>();
        foreach (var child in around.Children) Gather(child, units);
        return [.. Read(units).SelectMany(unit => unit.Controls)];
    }

    private static void Gather(SceneObject item, List<Unit> units)
    {
        if (!item.ActiveInHierarchy || item.Get<CanvasGroup>() is { IsActive: true, TakesInput: false }) return;
        if (item.Get<Selectable>() is { IsActive: true, Interactable: true, TakesTab: true }) units.Add(new Unit(item.Rect.WorldRect, [item]));
        if (item.Get<ScrollView>() is not null)
        {
            if (Sort(item) is { Count: > 0 } inside) units.Add(new Unit(item.Rect.WorldRect, inside));
            return;
        }
        foreach (var child in item.Children) Gather(child, units);
    }

    private static IEnumerable<Unit> Read(List<Unit> units)
    {
        if (units.Count < 2) return units;
        var rows = Cut(units, unit => (-unit.Place.Top, -unit.Place.Y));
        if (rows.Count > 1) return rows.SelectMany(Read);
        var columns = Cut(units, unit => (unit.Place.X, unit.Place.Right));
        if (columns.Count > 1) return columns.SelectMany(Read);
        return units.OrderByDescending(unit => unit.Place.Top).ThenBy(unit => unit.Place.X);
    }

    /// <summary>Parts the units wherever a straight line passes between them. They may overlap by a few pixels.</summary>
    private static List<List<Unit>> Cut(List<Unit> units, Func<Unit, (float Start, float End)> extent)
    {
        const float mostSlack = 10;
        var parts = new List<List<Unit>>();
        var reached = float.NegativeInfinity;
        foreach (var unit in units.OrderBy(unit => extent(unit).Start))
        {
            var (start, end) = extent(unit);
            var slack = Math.Min((end - start) / 5, mostSlack);
            if (start + slack >= reached) parts.Add([]);
            parts[^1].Add(unit);
            reached = Math.Max(reached, end - slack);
        }
        return parts;
    }
}
