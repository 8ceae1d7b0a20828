namespace Norvi.app.user;

/// <summary>Whose marks "practised" and "recalled" hold when two records of a phrase are merged.</summary>
public enum MarkRule
{
    /// <summary>Those that were changed here since the copy that both sides knew stay. The others are the incoming record's.</summary>
    Changed,

    Own,
    Incoming,

    /// <summary>A mark that is set on either side stays set.</summary>
    Either,
}

/// <summary>Some of a phrase's marks.</summary>
[Flags]
public enum Marks
{
    None = 0,
    Practiced = 1,
    Recalled = 2,
}
