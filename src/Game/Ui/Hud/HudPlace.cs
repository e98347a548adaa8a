namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>
/// Where a control of the HUD stands. Within a place, orders rise from left to right or from top to bottom.
/// </summary>
[Flags]
public enum HudPlace
{
    /// <summary>Level 10, player's picture 20, medals 30.</summary>
    TopLeft = 1,
    /// <summary>Bonuses 10.</summary>
    TopCenter = 2,
    /// <summary>Happiness 10, people 20, coins 30, gems 40, settings 50.</summary>
    TopRight = 4,
    /// <summary>Quests 10, market 15, ship 20, plane 30, guild project 40, cruise 50.</summary>
    LeftRail = 8,
    /// <summary>Season 10, events 20, offers 30, piggy bank 40.</summary>
    RightRail = 16,
    /// <summary>Map 5, chat 10, guild 20, inbox 30, ranks 40, the viewed island 50.</summary>
    BottomLeft = 32,
    /// <summary>Shop 10, storage 20, build 30.</summary>
    BottomRight = 64,
    /// <summary>What hangs over the island, and the badges at the window's edge. It takes no controls.</summary>
    Signs = 128,

    Top = TopLeft | TopCenter | TopRight,
    Rails = LeftRail | RightRail,
    Bottom = BottomLeft | BottomRight,
    All = Top | Rails | Bottom | Signs,
}
