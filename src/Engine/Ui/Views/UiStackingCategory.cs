namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>The layers of the interface; a higher one lies in front.</summary>
public enum UiStackingCategory
{
    World = 0,
    Hud = 100,
    Chat = 250,
    Dialog = 500,
    Tutorial = 1000,
    Pellets = 1500,
    LoadingScreen = 1750,
    InGameNotification = 2000,
    Connection = 2500,
}

/// <summary>What dims the game behind a view and keeps the pointer from it.</summary>
public enum DarkenBackgroundType
{
    Full,
    None,
    TopBottom,

    /// <summary>Invisible: it catches the pointer, but a tap on it closes nothing.</summary>
    OnlyRaycastTarget,
}
