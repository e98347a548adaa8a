/*
 * Puts a character's portrait beside a text panel. The owner sets Event for the portrait and Says
 * for the text, in either order, since neither depends on the other.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>The head of an event's dialogs: its host, and what the host has to say.</summary>
sealed class EventHost : Row
{
    readonly Localizer text = new() { MaxLines = 3, MaxWidth = 840, AlignY = Align.Center };

    public EventHost()
    {
        (Height, Spacing) = (156, 21);
        Children =
        [
            Character,
            new Panel { Style = Plates.Field, Grow = 1, Margin = new(0, 12), Padding = new(24, 6), Children = [text] },
        ];
    }

    /// <summary>
    /// The initializer runs before the constructor's body, so the instance exists when it is put
    /// among the children. Callers can reach it to direct the character themselves.
    /// </summary>
    public CharacterInstance Character { get; } = new() { Width = 156, Height = 156, Facing = 1 };

    /// <summary>
    /// Null, or an event without a host, clears the portrait; the text stays.
    /// </summary>
    public EventType? Event
    {
        set => Character.Appearance =
            value?.Host is { } host ? new(host, AppearanceType: CharacterAppearanceType.PortraitRounded) : null;
    }

    public LocalizerParams? Says { set => text.Shows = value; }
}
