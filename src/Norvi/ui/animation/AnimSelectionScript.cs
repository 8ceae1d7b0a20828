namespace Norvi.app.ui.animation;

/// <summary>Has a state machine choose one of several motions by chance.</summary>
/// <param name="m_NumberOfSamples">How many there are.</param>
/// <param name="m_SelectionProperty">The value that the machine's ways ask for, from 0 on.</param>
public sealed record AnimSelectionScript(int m_NumberOfSamples, string m_SelectionProperty) : IStateHook
{
    public void Entered(Animator animator) => animator.Set(m_SelectionProperty, Dice.Next(m_NumberOfSamples));
}
