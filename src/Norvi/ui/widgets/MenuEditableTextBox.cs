namespace Norvi.app.ui;

/// <summary>A field of a form, with its caption above it; or a search box.</summary>
public sealed class MenuEditableTextBox : Component
{
    private const int MostRows = 10;

    private readonly List<CharacterValidator> inputValidations = [NorviStringValidator.ValidateNoNewLine];
    private int numberOfRows = 1;

    [Part] private readonly LayoutElement m_InputFieldLayout = null!;
    [Part(Optional = true)] private readonly SceneObject? m_TextboxHighlight = null;
    [Part] private readonly FocusedInputFieldTMP inputField = null!;
    [Part(Optional = true)] private readonly Label? textLabel = null;
    [Part(Optional = true)] private readonly SceneObject? m_RightSpacingPanel = null;
    [Part(Optional = true)] private readonly SceneObject? m_LoadingSpinner = null;

    /// <summary>The box's place in the order in which the keys go through the screen.</summary>
    public int OrderCreated { get; set; }

    public string Text { get => inputField.Text; set => inputField.Text = value; }

    /// <summary>The caption.</summary>
    public string TextLabel
    {
        get => textLabel?.Text ?? "";
        set
        {
            if (textLabel is null) return;
            textLabel.Object.ActiveSelf = true;
            textLabel.Text = value;
        }
    }

    public FocusedInputFieldTMP TextField => inputField;

    /// <summary>Most characters. What it is when the box starts holds.</summary>
    public int CharacterLimit { get; set; } = 100;

    /// <summary>From 1 to 10.</summary>
    public int NumberOfRows
    {
        get => numberOfRows;
        set
        {
            numberOfRows = Math.Clamp(value, 1, MostRows);
            var row = DynamicLayoutIntData.GetValue(DynamicLayoutIntData.Preset.Standard_Button_Height).GetValue();
            m_InputFieldLayout.PreferredHeight = numberOfRows * row;
            inputField.MultiLine = numberOfRows > 1;
        }
    }

    public void EnableEditing(bool enable) => inputField.Interactable = enable;

    /// <summary>Whether there is room for the spinner.</summary>
    public void UseLoadingSpinner(bool use) => Show(m_RightSpacingPanel, use);

    public void EnableLoadingSpinner(bool enable) => Show(m_LoadingSpinner, enable);

    /// <summary>Adds a rule for characters, typed or pasted. It is given what the rules before it made of them.</summary>
    public void SetOnValidateInput(CharacterValidator validator) => inputValidations.Add(validator);

    /// <summary>Only line breaks stay out.</summary>
    public void ClearOnValidateInput() => inputValidations.RemoveRange(1, inputValidations.Count - 1);

    protected override void OnCreate()
    {
        if (textLabel is not null) textLabel.Object.ActiveSelf = !string.IsNullOrWhiteSpace(textLabel.Text);
        inputField.Validators.Add(Validate);
    }

    protected override void OnEnable() => Register();

    protected override void OnStart()
    {
        inputField.CharacterLimit = CharacterLimit;
        Register();
    }

    protected override void OnUpdate() => Show(m_TextboxHighlight, inputField.IsEditing);

    private static void Show(SceneObject? part, bool visible)
    {
        if (part is not null) part.ActiveSelf = visible;
    }

    private char Validate(string text, int index, char added)
    {
        foreach (var validator in inputValidations) added = validator(text, index, added);
        return added;
    }

    private void Register() => OrderCreated = SelectionManager.Current.Register(Object);
}
