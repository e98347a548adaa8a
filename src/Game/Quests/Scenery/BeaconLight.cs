using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Quests.Story;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>
/// The light of the beacon. When the player has brought the flame, fireworks go off, the lamp comes on, and only after
/// a quiet moment does anybody speak.
/// </summary>
sealed class BeaconLight : QuestMapVisual
{
    public const string Light = "quest/beacon", Fireworks = "quest/beacon-fireworks";

    /// <summary>By then, the rewards have landed.</summary>
    const float Lit = 2.5f;

    const float Bright = Lit + 1;

    /// <summary>Seconds that belong to the light alone.</summary>
    const double Quiet = 1.5;

    /// <summary>Seconds in which somebody begins to speak. The buttons shan't come back just before.</summary>
    const double Turn = 1;

    readonly TimelinePlayer director;
    readonly Timeline lighting;

    public BeaconLight() : base(Light)
    {
        var sky = new Effects();
        var fireworks = Add(new ModelObject { Key = Fireworks, Still = false, Active = false, Components = [sky] });
        Model.Position = fireworks.Position = new(0, BeaconModels.Lamp, 0);
        director = Add(new TimelinePlayer());
        lighting = new(Bright)
        {
            Tracks =
            [
                Track.On(fireworks, .3f, Lit),
                Track.Keys(sky, AppearanceTweens.WorldOpacity, new(Lit - .4f, 1), new(Lit, 0)),
                Track.On(Model, Lit, float.PositiveInfinity),
                Track.Keys(Model, ObjectProperties.Scale, new(Lit, new(.1f)), new(Bright, Vector3.One, Ease.OutCubic)),
                .. Enumerable.Range(0, 7).Select(bang => Sound(.3f + bang * .28f, "thud")),
                Sound(Lit, "unlock"),
            ],
        };
    }

    protected override async Task SpawnWithEffectAsync()
    {
        await using var quiet = Get<IUiStackingService>().Open(new QuietView());
        using (Get<AutomaticQuestInteractions>().Hold())
        {
            await director.PlayAsync(lighting);
            await Stage.Loop.Delay(Quiet, UntilDisabled);
        }
        await Stage.Loop.Delay(Turn, UntilDisabled);
    }

    Track Sound(float time, string key) => Track.Cue(time, () => Get<IAudioService>().Play(key));
}
