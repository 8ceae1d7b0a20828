namespace Norvi.util.tasks;

/// <summary>What a routine that waits for a task does when the task has failed.</summary>
public enum ExceptionHandling
{
    IGNORE = 0,
    THROW = 1,
}
