using System.Numerics;

namespace Norvi.Engine;

/// <summary>The order of the controls on the screen, by where they lie.</summary>
internal static class FocusOrder
{
    /// <summary>Row by row from the top, each from the left.</summary>
    public static List<SceneObject> Find()
    {
        var rest = Candidates().Select(item => (Item: item, Place: item.Rect.WorldRect)).OrderByDescending(entry => entry.Place.Top).ToList();
        var order = new List<SceneObject>(rest.Count);
        while (rest.Count > 0)
        {
            // The row of the topmost control: all whose middle lies beside it.
            var bottom = rest[0].Place.Y;
            var row = rest.Where(entry => entry.Place.Center.Y >= bottom).ToList();
            rest.RemoveAll(row.Contains);
            order.AddRange(row.OrderBy(entry => entry.Place.X).Select(entry => entry.Item));
        }
        return order;
    }

    public static SceneObject? Neighbour(SceneObject from, Vector2 direction)
    {
        var place = from.Rect.WorldRect;
        // From the edge on that side, so that what lies beside the control does not count.
        var start = place.Center + Vector2.Normalize(direction) * place.Size / 2;
        SceneObject? nearest = null;
        var best = 0f;
        foreach (var candidate in Candidates())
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

    private static IEnumerable<SceneObject> Candidates() =>
        Scene.Root.FindAll<Selectable>()
            .Where(control => control is { IsActive: true, Interactable: true, TakesTab: true } && Routing.TakesInput(control.Object))
            .Select(control => control.Object);
}
