namespace Norvi.app.ui.animation;

/// <summary>Forgets what a button was asked to play before it came into this state.</summary>
public sealed class ResetAnimation : IStateHook
{
    public void Entered(Animator animator)
    {
        animator.ResetTrigger(IconButton.BUTTON_ANIM_IDLE);
        animator.ResetTrigger(IconButton.BUTTON_ANIM_IN);
        animator.ResetTrigger(IconButton.BUTTON_ANIM_OUT);
    }
}
