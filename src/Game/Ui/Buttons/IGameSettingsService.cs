namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>Which of the player's settings decides whether a button asks for a second press.</summary>
public enum DoubleTapButtonType { SpendingGems, SpendingCoupons, RequestHelp, Expansion }

/// <summary>What the player has chosen about how the game plays.</summary>
public interface IGameSettingsService
{
    /// <summary>Always true for <see cref="DoubleTapButtonType.Expansion"/>; the others are off until chosen.</summary>
    bool IsDoubleTapSettingActive(DoubleTapButtonType buttonType);

    /// <summary>Counts at once; ends when the server has it.</summary>
    Task UpdateDoubleTapSettingAsync(DoubleTapButtonType buttonType, bool isActive);
}
