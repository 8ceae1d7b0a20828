namespace Norvi.app.ui;

/// <summary>A row of markers that tells how far a game or a show of slides has come.</summary>
public sealed class ProgressPips : Component
{
    public const string PipPath = "DynamicUIPrefabs/ProgressPip";

    private ProgressPip[] progressPips = [];
    private SceneObject? panel;

    public int numberOfSteps { get; private set; }

    private SceneObject m_PipPanel => panel ??= Object.FindChild(nameof(m_PipPanel)) ?? Object;

    /// <summary>Replaces the markers by so many new ones, at least one.</summary>
    public void CreateProgressPips(IGameObjectContext context, int count)
    {
        DestroyPips();
        numberOfSteps = Math.Max(1, count);
        progressPips = new ProgressPip[numberOfSteps];
        for (var step = 0; step < numberOfSteps; step++)
        {
            progressPips[step] = context.CreatePrefab<ProgressPip>(PipPath);
            progressPips[step].Object.SetParent(m_PipPanel);
        }
    }

    /// <param name="progress">The present step, counted from 1.</param>
    public void UpdatePips(int progress)
    {
        for (var step = 0; step < progressPips.Length; step++)
        {
            if (!progressPips[step].Alive) continue;
            progressPips[step].SetState(
                step == progress - 1 ? ProgressPip.PipState.Animating
                : step < progress - 1 ? ProgressPip.PipState.On
                : ProgressPip.PipState.Off);
        }
    }

    public void DestroyPips()
    {
        foreach (var child in m_PipPanel.Children.ToArray()) child.Destroy();
        progressPips = [];
    }
}
