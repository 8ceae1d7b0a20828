namespace Norvi.app.ui.localization;

/// <summary>Hands a text that is ready to be shown to whoever takes an <see cref="ITranslatable"/>.</summary>
public sealed class TranslatableWrapper : ITranslatable
{
    private readonly Func<string> GetTranslation;

    public TranslatableWrapper(string value) => GetTranslation = () => value;

    public TranslatableWrapper(Func<string> getTranslation) =>
        GetTranslation = getTranslation ?? throw new NullReferenceException("Requires translation object.");

    public string Translate() => GetTranslation();

    public string Translate(params object?[] @params) =>
        throw new NotImplementedException("A text that is already translated takes no parameters.");
}
