namespace Norvi.app.user;

/// <summary>Whose marks "practised" and "recalled" hold when two records of a phrase are merged.</summary>
public enum MarkRule
{
    Own,
    Incoming,

    /// <summary>A mark that is set on either side stays set.</summary>
    Either,
}
