namespace Kestrel.Tidewood.Design.Quests;

public enum CharacterEmotion { Default, Happy, Sad, Surprised, Thinking, Greeting }

public enum CharacterAppearanceType { FullBody, Portrait, PortraitRounded }

/// <summary>A person as conversations and dialogs show them.</summary>
public sealed record Character : IRecord<Character>
{
    public static readonly Id<Character>
        Odile = new(11001), Bram = new(11002), Pim = new(11003), Wren = new(11004),
        Kiko = new(11005), Isaura = new(11006), Teo = new(11007), Juno = new(11008);

    public Id<Character> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The figure from which all their pictures are painted; also a view for the island.</summary>
    public string View { get => field ?? $"resident/{Name}"; init; }

    /// <summary>Their pictures stand still.</summary>
    public bool HasNoAnimations { get; init; }

    public string CharacterNameLocalizationKey => this.NameKey();
}

/// <summary>One picture of a character. Content writes "odile", "odile happy" or "odile happy portrait".</summary>
public readonly record struct CharacterAppearance(
    Id<Character> Character, CharacterEmotion Emotion = default, CharacterAppearanceType AppearanceType = default);
