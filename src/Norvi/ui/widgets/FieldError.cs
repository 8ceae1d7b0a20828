namespace Norvi.app.ui;

/// <summary>Says what is wrong with a field of a form: a line below it, and the field's outline in the same colour.</summary>
public sealed class FieldError(SceneObject line, MenuEditableTextBox box)
{
    public SceneObject Object => line;

    public bool IsShown
    {
        get => line.ActiveSelf;
        set
        {
            line.ActiveSelf = value;
            if (box.TextField.Get<Panel>() is { } face) face.BorderColor = value ? Look.ErrorOutline : Look.Line;
        }
    }

    /// <summary>While the learner types, the line only goes; it comes when the form is submitted.</summary>
    /// <returns>Whether the field is valid.</returns>
    public bool Judge(bool isValid, bool showError)
    {
        if (isValid || showError) IsShown = !isValid;
        return isValid;
    }
}
