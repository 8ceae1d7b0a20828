namespace Norvi.app.accounts;

/// <summary>Whether there are screens to sign in and to sign up. Until then nothing invites the learner to them.</summary>
public static class AccountScreens
{
    public static bool Exist => false;
}
