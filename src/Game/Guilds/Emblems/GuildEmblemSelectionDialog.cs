/*
 * Composes an emblem from four lists and completes with the ids of the chosen parts. OnCreated
 * fills the lists from the emblem it was given and subscribes only afterwards, so the filling
 * itself triggers no updates. From then on each new choice redraws the preview, and a new colour
 * first refills the icons and patterns to show them in it. UpdatePreview also decides whether the
 * button can confirm and what the hint says.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;
using static Kestrel.Tidewood.Game.Guilds.Emblems.CustomizableEmblem;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>Puts an emblem together from four lists. Locked parts can be tried on, but not confirmed.</summary>
sealed class GuildEmblemSelectionDialog : View<GuildVisualParam>
{
    readonly CustomizableEmblem preview = new(360);
    readonly Localizer lockHint = new() { Style = TextStyles.Soft, Height = 72 };
    readonly GuildVisualParam before;
    readonly Button confirm;

    /// <summary>
    /// Each option shows its part alone by marking others as Absent. Colours are the exception:
    /// they leave icon and pattern at 0, which stands for the defaults, so that there is something
    /// to tint.
    /// </summary>
    readonly GuildEmblemScrollerController
        borders = new("emblemEditor.border", GuildEmblems.Borders,
            (id, _) => new() { Border = id, Icon = Absent, Pattern = Absent }),
        icons = new("emblemEditor.icon", GuildEmblems.Icons,
            (id, color) => new() { Icon = id, Color = color, Border = Absent, Pattern = Absent }),
        patterns = new("emblemEditor.pattern", GuildEmblems.Patterns,
            (id, color) => new() { Pattern = id, Color = color, Border = Absent, Icon = Absent }),
        colors = new("emblemEditor.color", GuildEmblems.Colors, (id, _) => new() { Color = id, Border = Absent });

    public GuildEmblemSelectionDialog(GuildVisualParam before)
    {
        this.before = before;
        confirm = new()
        {
            Label = new Localizer("dialogs.choose"), Colors = Palette.Orange, Components = [Shortcut.MainButton()],
            Action = () => Complete(GetCurrentSelectedOptions()),
        };
        // A refused press repeats the hint, which by then names the locked part. It can't be null
        // here, since UpdatePreview sets it in OnCreated.
        confirm.Refused = () => Get<IFloatingTextService>().ShowText(confirm, lockHint.Shows!);
        var result = new Column
        {
            Width = 426, Spacing = 12,
            Children = [new CardStage(preview) { Height = null, Grow = 1 }, lockHint, confirm],
        };
        var lists = new Column { Grow = 1, Spacing = 12, Children = Lists };
        Add(new DialogFrame
        {
            Width = 1656, Icon = "palette", Title = new Localizer("emblemEditor.title"),
            Children = [new Row { Spacing = 36, Children = [result, lists] }],
        });
    }

    GuildEmblemScrollerController[] Lists => [borders, icons, patterns, colors];

    GuildVisualParam Default => Get<IBalancingDataService>().Current.Constants.DefaultProfile
        .GetDefault(ProfilePictureType.Guild).ToGuildVisual();

    /// <summary>
    /// Reads the choice from the lists each time; a list without options contributes the default
    /// emblem's part.
    /// </summary>
    public GuildVisualParam GetCurrentSelectedOptions() => new()
    {
        Border = borders.TryGetSelectedEmblemResourceId(out var border) ? border : Default.Border,
        Icon = icons.TryGetSelectedEmblemResourceId(out var icon) ? icon : Default.Icon,
        Pattern = patterns.TryGetSelectedEmblemResourceId(out var pattern) ? pattern : Default.Pattern,
        Color = colors.TryGetSelectedEmblemResourceId(out var color) ? color : Default.Color,
    };

    protected override void OnCreated()
    {
        ShowCurrentState(before);
        // Handlers run in the order in which they subscribe, so the options are tinted before
        // UpdatePreview handles the same change of colour.
        colors.SelectionUpdated += TintOptions;
        foreach (var list in Lists) list.SelectionUpdated += UpdatePreview;
    }

    void ShowCurrentState(GuildVisualParam emblem)
    {
        borders.ShowEmblemOptions(emblem.Border, emblem.Color);
        icons.ShowEmblemOptions(emblem.Icon, emblem.Color);
        patterns.ShowEmblemOptions(emblem.Pattern, emblem.Color);
        colors.ShowEmblemOptions(emblem.Color, emblem.Color);
        // Needed because the lists have no listeners yet while they are filled for the first time.
        UpdatePreview();
    }

    /// <summary>
    /// Passes the present ids back in, so both lists stay at their index and raise no
    /// SelectionUpdated of their own. Borders are left out because their options don't use the
    /// colour.
    /// </summary>
    void TintOptions()
    {
        var emblem = GetCurrentSelectedOptions();
        icons.ShowEmblemOptions(emblem.Icon, emblem.Color);
        patterns.ShowEmblemOptions(emblem.Pattern, emblem.Color);
    }

    void UpdatePreview()
    {
        preview.Setup(GetCurrentSelectedOptions());
        int[] worn = [before.Border, before.Icon, before.Pattern, before.Color];
        // Takes the first locked choice in the order of Lists, so with a locked border and a
        // locked icon the hint is about the border. Parts of the emblem that the dialog started
        // with don't count, so they can be confirmed again even if they are locked.
        var locked = Lists.Select(list => list.Selected)
            .FirstOrDefault(option => option is { IsLocked: true } && !worn.Contains(option.ResourceId));
        confirm.IsAvailable = locked is null;
        lockHint.Shows = locked is null ? CreateText("emblemEditor.hint") : WhatUnlocks(locked.ResourceId);
    }

    LocalizerParams WhatUnlocks(int resourceId)
    {
        var design = Get<IBalancingDataService>().Current;
        var part = design.Resources[new Id<ResourceType>(resourceId)];
        var name = CreateText(part.NameKey());
        // The first guild level in the data's order that rewards the item is named in the hint. If
        // no level does, the hint gives only the part's name.
        var giver = design.GuildLevels.FirstOrDefault(level => level.Rewards.Any(reward => reward.Item == part.Item));
        return giver is not null
            ? CreateText("emblemEditor.lockedUntil", name, giver.Level)
            : CreateText("emblemEditor.locked", name);
    }
}
