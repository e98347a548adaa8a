/*
 * Lets the player step through the join policies that the design data offers, with a button on
 * either side of the icon and name. The choice is kept only as an index into that list;
 * GetSelectedJoinPolicy turns it into the policy for the form. Reload and Step change the index
 * and then call UpdateDisplays, which must follow each change or the field would show the former
 * policy.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>Steps through the ways into a guild, round and round.</summary>
sealed class GuildJoinPolicySelector : Row
{
    readonly IconView icon = new(size: 45);
    readonly Localizer text = new() { MaxLines = 1 };
    int index;

    public GuildJoinPolicySelector()
    {
        Height = 78;
        Spacing = 12;
        Children =
        [
            new SignButton(SignShape.Left, Palette.Blue) { AlignY = Align.Center, Action = () => Step(-1) },
            new Panel
            {
                Style = Plates.Field, Grow = 1, Padding = new(12, 0),
                Children = [new Row { Spacing = 12, Gather = Align.Center, Children = [icon, text] }],
            },
            new SignButton(SignShape.Right, Palette.Blue) { AlignY = Align.Center, Action = () => Step(1) },
        ];
    }

    IReadOnlyList<GuildJoinPolicy> Policies => Get<IBalancingDataService>().Current.Guild.AvailableJoinPolicies;

    public GuildJoinPolicyType GetSelectedJoinPolicy() => (GuildJoinPolicyType)Policies[index].JoinPolicy;

    /// <summary>Takes over the policy of the player's guild; without one the choice stays.</summary>
    public void Reload()
    {
        // If the guild's policy isn't on the list, FirstOrDefault gives a default pair whose Index
        // is 0, so the first policy is chosen.
        if (Get<IGuildService>().CurrentGuild is { } guild)
            index = Policies.Index()
                .FirstOrDefault(policy => policy.Item.JoinPolicy == (GuildJoinPolicyKind)guild.JoinPolicy).Index;
        UpdateDisplays();
    }

    protected override void OnCreated() => Reload();

    void Step(int by)
    {
        // Adding Count keeps the sum from going negative. With 3 policies, a step back from 0
        // gives (0 - 1 + 3) % 3 = 2, and a step on from 2 gives 0.
        index = (index + by + Policies.Count) % Policies.Count;
        UpdateDisplays();
    }

    void UpdateDisplays()
    {
        text.Shows = CreateText(Policies[index].NameKey);
        icon.Icon = GetSelectedJoinPolicy().Icon();
    }
}
