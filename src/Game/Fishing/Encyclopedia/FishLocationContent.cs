/*
 * Lays out the page on where a fish lives: the map on the left, the shadow and the secret hint in
 * cards on the right. The layout is built once in the constructor, and Setup then refills the same
 * widgets for whichever fish is opened. Each of its three steps therefore also has to write the
 * case in which nothing is known yet.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Fishing.Species;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>Where the player has found the fish, which shadow to look for, and its secret.</summary>
sealed class FishLocationContent : AFishEncyclopediaContent
{
    readonly FishLocationsArchipelagoMap map = new();
    readonly IconView shadow = new(size: 186);
    readonly IconView hintIcon = new(size: 66);
    readonly Localizer hint = new() { Grow = 1 };

    public FishLocationContent() => Add(new Row
    {
        Spacing = 18,
        Children =
        [
            map,
            new Column
            {
                Width = 387, Spacing = 18,
                Children =
                [
                    new Card
                    {
                        Children =
                        [
                            new Localizer("encyclopedia.shadow"),
                            new Panel { Style = Plates.Stage with { Colors = Palette.Blue }, Children = [shadow] },
                        ],
                    },
                    new Card { Grow = 1, Children = [new Localizer("encyclopedia.hint"), hintIcon, hint] },
                ],
            },
        ],
    });

    public override void Setup(EncyclopediaFishData entry)
    {
        SetupSecretHint(entry);
        SetupSpawnPoints(entry);
        SetupFishShadow(entry);
    }

    void SetupSpawnPoints(EncyclopediaFishData entry)
    {
        // The answer is ignored, so found has to be a usable set even when it is false: ShowPins
        // calls Contains on it. ShowPins also clears the old pins first, so an empty set leaves
        // none of the fish before.
        Encyclopedia.TryGetFishSpawnpointsIds(entry.Id, out var found);
        map.ShowPins(found, entry.Info);
    }

    /// <summary>
    /// An unknown shadow sets an empty key, or the shadow of the fish before would remain.
    /// </summary>
    void SetupFishShadow(EncyclopediaFishData entry) =>
        shadow.Icon = Encyclopedia.TryGetFishShadowReference(entry.Id, out var view) ? FishShadows.IconOf(view) : "";

    void SetupSecretHint(EncyclopediaFishData entry)
    {
        // Icon, style and text all follow this one flag. While locked, the text is given the
        // number of locations that unlocks the hint.
        var isUnlocked = Encyclopedia.IsSecretHintUnlocked(entry.Id);
        hintIcon.Icon = isUnlocked ? "light-bulb" : "lock";
        hint.Style = isUnlocked ? TextStyles.Body : TextStyles.Soft;
        hint.Shows = isUnlocked
            ? CreateText(entry.Info.SecretHintLocaKey)
            : CreateText("encyclopedia.hint.locked", entry.Fish.MinLocationsForHintUnlock);
    }
}
