using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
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
    /// <summary>Size of the sun behind rewards.</summary>
    public const float Sun = 1400;

    readonly IconView icon = new(size: 330);
    readonly Localizer
        amount = new() { Style = TextStyles.On(Palette.Orange, 96) },
        name = new() { Style = TextStyles.On(Palette.Blue, 51) },
        left = new() { Style = TextStyles.On(Palette.Blue, 33) };

    Tween? entrance;

    public RewardStage()
    {
        (Align, Spacing) = (Align.Center, 9);
        Children =
        [
            new UiNode
            {
                Width = 330, Height = 330, AlignX = Align.Center,
                Children = [new SunRays(Sun) { Align = Align.Center }, icon],
            },
            amount, name, left,
        ];
    }

    public Task ShowAsync(Reward reward, int left)
    {
        var design = Get<IBalancingDataService>().Current;
        var item = design.Items[reward.Gain.Item];
        (icon.Icon, name.Shows) = (design.IconOf(item), LocalizerParams.CreateText(design.NameKey(item)));
        this.left.Shows = left == 0 ? null : LocalizerParams.CreateText("celebration.left", left);
        Get<IAudioService>().Play(reward.IsDoubled ? "bonus" : "collect");

        var shown = reward.IsDoubled ? reward.Gain.Amount / 2 : reward.Gain.Amount;
        amount.Shows = shown;
        var sequence = new Sequence(this)
            .Append(Tween.Scale(icon, 1, .5f, Ease.OutBack, from: 0))
            .Insert(.2f, Tween.Scale(amount, 1, .35f, Ease.OutBack, from: 0))
            .Insert(.3f, Tween.Scale(name, 1, .35f, Ease.OutBack, from: 0));
        if (reward.IsDoubled)
            sequence.Append(Tween.Count(this, shown, reward.Gain.Amount, .7f, count => amount.Shows = count))
                .Append(Tween.PunchScale(amount, new(.3f), .4f));
        entrance = sequence;
        return sequence.Ended;
    }

    /// <summary>Everything is there at once.</summary>
    public void Settle() => entrance?.Complete();
}
