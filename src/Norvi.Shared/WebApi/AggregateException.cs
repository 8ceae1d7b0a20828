/*
 * Collects exceptions in a list of its own and turns them into text in two ways. Message is a
 * report that Describe builds, with a block for this exception and one for each collected failure;
 * it is cached until the next Add, and Summary replaces it when set. ToString writes the full text
 * of the collected exceptions instead, indented below their parent.
 */
using System.Collections;
using System.Text;

namespace Norvi.util.webapi.core;

/// <summary>The failures of one call, collected in their order; its message is a report of them all.</summary>
public class AggregateException : Exception
{
    private const int LongestReply = 1024;

    private readonly List<Exception> innerExceptionsList = [];
    /// <summary>
    /// Null means that the report must be built again. Changes to Data or IndentationChars do not
    /// clear it, so after the first read of Message they show only once an Add follows.
    /// </summary>
    private string? messages;

    public AggregateException() { }

    public AggregateException(string message) : base(message) { }

    public AggregateException(IEnumerable<Exception> exceptions) => Add(exceptions);

    public AggregateException(string message, IList<Exception> exceptionsList) : base(message)
    {
        ArgumentNullException.ThrowIfNull(exceptionsList);
        Add(exceptionsList);
    }

    /// <summary>
    /// The inner exception goes into the list and not to the base class, so InnerException stays
    /// null.
    /// </summary>
    public AggregateException(string message, Exception? innerException) : base(message)
    {
        if (innerException is not null) Add(innerException);
    }

    /// <summary>Spaces for each level of the report.</summary>
    public int IndentationChars { get; set; } = 3;

    public int Count => innerExceptionsList.Count;

    public IReadOnlyList<Exception> InnerExceptions => innerExceptionsList.AsReadOnly();

    /// <summary>The message without the report.</summary>
    public string BaseMessage => base.Message;

    /// <summary>Stands in place of the report where one line says it all.</summary>
    public string? Summary { get; init; }

    public override string Message => messages ??= Summary ?? string.Join(
        Environment.NewLine, innerExceptionsList.Select(exception => Describe(exception, 1)).Prepend(Describe(this, 0)));

    /// <summary>Calls the action for the exception and for everything that it and its aggregates hold, parents first.</summary>
    public static void ForInnerExceptions(Exception exception, Action<Exception> action)
    {
        // The InnerException of a plain exception is not followed. The action must not add to an
        // aggregate whose list is being walked, since a List throws when it changes during
        // enumeration.
        action(exception);
        if (exception is not AggregateException aggregate) return;
        foreach (var inner in aggregate.innerExceptionsList) ForInnerExceptions(inner, action);
    }

    public void Add(Exception exception)
    {
        ArgumentNullException.ThrowIfNull(exception);
        innerExceptionsList.Add(exception);
        messages = null;
    }

    public void Add(IEnumerable<Exception> exceptions)
    {
        ArgumentNullException.ThrowIfNull(exceptions);
        innerExceptionsList.AddRange(exceptions);
        messages = null;
    }

    public override string ToString()
    {
        // BaseMessage keeps the report out, as the collected exceptions follow in full.
        var text = new StringBuilder($"{GetType().FullName}: {BaseMessage}");
        if (StackTrace is { } trace) text.AppendLine().Append(trace);
        // Nested text is indented again at each level: with 3 spaces, an exception two aggregates
        // down starts after 6.
        var lineBreak = Environment.NewLine + new string(' ', IndentationChars);
        foreach (var exception in innerExceptionsList)
            text.Append(lineBreak).Append(exception.ToString().Replace(Environment.NewLine, lineBreak));
        return text.ToString();
    }

    private string Describe(Exception exception, int level)
    {
        var indentation = new string(' ', level * IndentationChars);
        // For this exception, Message would call Describe again without end, as its cache is still
        // unset.
        var message = exception is AggregateException aggregate ? aggregate.BaseMessage : exception.Message;
        var text = new StringBuilder($"{indentation}{exception.GetType().FullName}: {message}");

        if (exception.Data.Count > 0) text.Append($"\r\n{indentation}Exception Data:");
        var entryIndentation = new string(' ', (level + 1) * IndentationChars);
        foreach (DictionaryEntry entry in exception.Data)
            text.Append($"\r\n{entryIndentation}{entry.Key}: {Show(entry.Value, exception.Data)}");

        if (exception.InnerException is { } inner) text.AppendLine().Append(Describe(inner, level + 1));
        return text.ToString();
    }

    /// <summary>Bytes are the text of a reply. Replies about accounts hold personal data and are not shown.</summary>
    private static object? Show(object? value, IDictionary data)
    {
        if (value is not byte[] reply) return value;
        if (data["Url"]?.ToString()?.Contains("/user/") == true) return $"({reply.Length} bytes)";
        // Decodes at most 4096 bytes. UTF-8 takes no more than 3 bytes for each UTF-16 char, so a
        // longer reply still yields over 1024 chars, and a character cut at the end lies beyond
        // the part shown.
        var text = Encoding.UTF8.GetString(reply, 0, Math.Min(reply.Length, LongestReply * 4));
        if (text.Length <= LongestReply) return text;
        // When the limit would split a surrogate pair, its first half is dropped too, leaving 1023
        // chars.
        return text[..(char.IsHighSurrogate(text[LongestReply - 1]) ? LongestReply - 1 : LongestReply)];
    }
}
