/*
 * Shows one reward at a time as a column: a picture on sun rays, the amount, the name and how many
 * are left. Show fills these parts, plays a sound and builds the entrance sequence, which it keeps
 * in the entrance field and returns. IsEntering and Skip work on that field, so a caller can tell
 * whether a press should end the entrance or lead on to the next Show. Leave shrinks the whole
 * column at the end.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>One large reward with its name, how many of it, and how many others are still to come.</summary>
sealed class RewardStage : Column
{
    const float SunSize = 1400, IconSize = 330, SourceNameHeight = 75, BurstSeconds = .55f;

    readonly IconView icon = new(size: IconSize), source = new(size: IconSize);
    readonly Localizer
        sourceName = new()
        {
            Style = TextStyles.On(Palette.Blue, 45), Height = 66, AlignY = Align.Start, Active = false,
        },
        amount = new() { Style = TextStyles.On(Palette.Orange, 96), Height = 126 },
        name = new() { Style = TextStyles.On(Palette.Blue, 51), Height = 72 },
        itemsLeft = new() { Style = TextStyles.On(Palette.Blue, 33), Height = 48 };
    readonly UiNode picture;
    Tween? entrance;

    public RewardStage()
    {
        Align = Align.Center;
        Spacing = 9;
        Children =
        [
            new UiNode
            {
                Children =
                [
                    picture = new UiNode
                    {
                        Width = IconSize, Height = IconSize, AlignX = Align.Center, AlignY = Align.End,
                        Children = [new SunRays(SunSize) { Align = Align.Center }, source, icon],
                    },
                    sourceName, // In front of the rays.
                ],
            },
            amount, name, itemsLeft,
        ];
    }

    /// <summary>What the rewards come from. It stays in sight for all of them.</summary>
    public LocalizerParams? SourceName
    {
        set
        {
            sourceName.Shows = value;
            sourceName.Active = value is not null;
            // Makes room for the name line, 75 for a line of height 66, and gives it back when
            // there is no name.
            picture.Margin = new(0, value is null ? 0 : SourceNameHeight, 0, 0);
        }
    }

    /// <summary>
    /// Before the first Show the field is null, which counts as not entering.
    /// </summary>
    public bool IsEntering => entrance is { IsActive: true };

    /// <summary>Null, and nothing new is shown, for an item that the design data don't know.</summary>
    /// <param name="sourceIcon">Shakes and bursts first; empty for none.</param>
    public Tween? Show(RewardCelebrationData reward, int left, string sourceIcon)
    {
        // Set before the item is looked up, so it changes even when Show then returns null;
        // picture, name and amount stay as they were.
        itemsLeft.Shows = LocalizerParams.CreateText(left > 0 ? "celebration.left" : "celebration.last", left);
        var design = Get<IBalancingDataService>().Current;
        var (id, full) = reward.Gain;
        if (design.Items.Find(id) is not { } item)
        {
            Log.Error<RewardStage>($"Could not get inventory item for ItemTransaction {reward.Gain}");
            return null;
        }
        icon.Icon = design.IconOf(item);
        source.Icon = sourceIcon;
        name.Shows = LocalizerParams.CreateText(design.NameKey(item), full);
        // A doubled reward first shows half, in whole numbers: of 7 it shows 3, and the count
        // below runs from 3 to 7.
        amount.Shows = reward.IsDoubledReward ? full / 2 : full;
        Get<IAudioService>().Play(reward.IsDoubledReward ? "bonus" : "collect");

        var sequence = Entrance(start: sourceIcon == "" ? 0 : BurstSeconds);
        // Appended, so the count starts only after icon, amount and name have come in.
        if (reward.IsDoubledReward)
            sequence.Append(Tween.Count(this, full / 2, full, .7f, count => amount.Shows = count))
                .Append(Tween.PunchScale(amount, new(.3f), .4f));
        return entrance = sequence;
    }

    /// <summary>Everything is there at once.</summary>
    public void Skip() => entrance?.Complete();

    public void Leave() => Tween.Scale(this, 0, .25f, Ease.InBack);

    Sequence Entrance(float start)
    {
        var sequence = new Sequence(this);
        // Shaking takes start - .15 and shrinking .15, so the source is gone just as the icon
        // grows. With a start of .55 it shakes for .4; icon, amount and name then begin at .55,
        // .75 and .85, and the last ends at 1.2.
        if (start > 0)
            sequence.Append(Tween.PunchPosition(source, new(24, 0, 0), start - .15f, swings: 8))
                .Append(Tween.Scale(source, 0, .15f, Ease.InBack, from: 1));
        return sequence
            .Insert(start, Tween.Scale(icon, 1, .5f, Ease.OutBack, from: 0))
            .Insert(start + .2f, Tween.Scale(amount, 1, .35f, Ease.OutBack, from: 0))
            .Insert(start + .3f, Tween.Scale(name, 1, .35f, Ease.OutBack, from: 0));
    }
}
