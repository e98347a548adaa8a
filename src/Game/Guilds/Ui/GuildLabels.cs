using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>The name of the player's guild; empty without one.</summary>
public sealed class GuildNameText : Label
{
    protected override void OnEnabled() => Text = Get<IGuildService>().CurrentGuild?.Name ?? "";
}

/// <summary>One text for members of a guild, another for everybody else.</summary>
public sealed class GuildStatusDependantText(string keyWhenInGuild, string keyWhenOutsideGuild) : Localizer
{
    protected override void OnEnabled()
    {
        Shows = CreateText(Get<IGuildService>().IsPlayerInGuild ? keyWhenInGuild : keyWhenOutsideGuild);
        base.OnEnabled();
    }
}

/// <summary>A text whose {0} is the name of the player's guild.</summary>
public sealed class ReplaceGuildNameText(string key) : Localizer
{
    protected override void OnEnabled()
    {
        Shows = CreateText(key, CreateUnlocalizedPlainText(Get<IGuildService>().CurrentGuild?.Name));
        base.OnEnabled();
    }
}

/// <summary>How many members the player's guild has, and how many it has room for. It flashes at a change.</summary>
public sealed class GuildMemberDisplay : Localizer
{
    readonly FlashTrigger flash = new();

    public GuildMemberDisplay() => Add(flash);

    InventoryItemData Slots => Get<IBalancingDataService>().Current.Guild.GuildMemberSlots;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var shouldAnimate = false;
        Watch(Get<IGuildInventoryService>().Held(Slots), _ => UpdateDisplayValues(shouldAnimate));
        Listen<GuildUpdatedEvent>(_ => UpdateDisplayValues(shouldAnimate));
        Listen<GuildMemberUpdatedEvent>(_ => UpdateDisplayValues(shouldAnimate));
        shouldAnimate = true;
    }

    void UpdateDisplayValues(bool shouldAnimate)
    {
        var members = Get<IGuildService>().CurrentGuild?.MemberCount ?? 0;
        Shows = CreateText("guildDialog.divider", members, Get<IGuildInventoryService>().GetAmount(Slots));
        if (shouldAnimate) flash.StartFlashAnimation();
    }
}
