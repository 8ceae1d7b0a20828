namespace Norvi.app.ui;

/// <summary>A dialog that is on the screen.</summary>
public abstract class Modal
{
    /// <summary>What it shows.</summary>
    public IModalUI ModalUI { get; protected set; } = null!;

    /// <summary>Takes the dialog off the screen and lets go of what it holds.</summary>
    public abstract void Remove();
}

/// <summary>The widgets of a dialog.</summary>
public interface IModalUI
{
    /// <summary>Owns every object of the dialog.</summary>
    IGameObjectContext GameObjectContext { get; }

    void LoadAllPrefabs();

    void LayoutPrefabs();

    void Remove();

    /// <summary>Whether the back key may close the dialog.</summary>
    bool HasCloseButton();
}

/// <summary>Makes a dialog when its turn has come.</summary>
public interface IModalConstructor
{
    Modal CreateNewModal();
}
