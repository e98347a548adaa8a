namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <param name="Start">Seconds from the beginning of the piece.</param>
/// <param name="Length">Seconds until the key is let go.</param>
/// <param name="Key">60 is the middle C, each step a semitone.</param>
/// <param name="Strength">From 0 to 1.</param>
readonly record struct Note(double Start, double Length, int Key, float Strength);

/// <summary>Generates calm piano music: a pentatonic melody over broken chords, in AABA form.</summary>
sealed class Composer(Random random)
{
    const int Bar = 4, SectionLength = 4 * Bar;

    static readonly int[] Scale = [0, 2, 4, 5, 7, 9, 11], FiveNotes = [0, 2, 4, 7, 9];

    /// <summary>Home key of the left hand: F, G, A, B flat or C.</summary>
    static readonly int[] Homes = [41, 43, 45, 46, 48];

    /// <summary>A chord for each bar, by the step of the scale it stands on.</summary>
    static readonly int[][] Chords =
        [[0, 5, 3, 4], [0, 4, 5, 3], [0, 2, 3, 4], [5, 3, 0, 4], [3, 0, 1, 4], [0, 3, 5, 4]];

    /// <summary>Note onsets of the melody, in beats over two bars. The remaining beats are rests.</summary>
    static readonly double[][] Rhythms =
    [
        [0, 1.5, 2, 4], [0, 1, 2, 3, 4], [0, 2, 3, 4], [1, 2, 3, 4],
        [0, 3, 4, 6], [.5, 1, 2, 4, 5.5], [0, 1.5, 3, 4, 6],
    ];

    /// <summary>
    /// When notes of the broken chord begin, and how many steps of the scale they lie above its root.
    /// </summary>
    static readonly (double Beat, int Step)[][] Figures =
    [
        [(0, 0), (1, 4), (2, 9), (3, 4)],
        [(0, 0), (1, 4), (2, 9)],
        [(0, 0), (.5, 4), (1, 9), (2.5, 4)],
        [(0, 0), (0, 4), (2, 9)],
    ];

    sealed record Section(int[] Chords, double[] Rhythm, int[] Steps, (double Beat, int Step)[] Figure);

    public List<Note> Compose()
    {
        var home = Pick(Homes);
        var beat = 60 / (56 + 12 * random.NextDouble());
        var theme = Invent();
        var other = Invent();
        Section[] form = [theme, theme, other, theme];
        var notes = form
            .SelectMany((section, index) => Accompany(section).Concat(Sing(section)).Select(note => Move(note, index)))
            .Concat(LastChord().Select(note => Move(note, form.Length)));
        return [.. notes.Select(note => Perform(note, home, beat)).OrderBy(note => note.Start)];
    }

    Section Invent()
    {
        var rhythm = Pick(Rhythms);
        return new(Pick(Chords), rhythm, [.. rhythm.Select(_ => Pick([-2, -1, -1, 1, 1, 2]))], Pick(Figures));
    }

    /// <summary>In beats and relative to the home key, as are all notes until they are performed.</summary>
    static IEnumerable<Note> Accompany(Section section) =>
        from bar in Enumerable.Range(0, section.Chords.Length)
        let root = section.Chords[bar] is var chord && chord > 3 ? chord - Scale.Length : chord
        from tone in section.Figure
        select new Note(
            bar * Bar + tone.Beat, Bar - tone.Beat + .3, KeyOf(root + tone.Step), tone.Step == 0 ? .42f : .3f);

    /// <summary>
    /// A two-bar phrase, then a two-bar answer in the same rhythm that resolves. Some unaccented notes are dropped at
    /// random.
    /// </summary>
    IEnumerable<Note> Sing(Section section)
    {
        var place = 7;
        for (var begin = 0; begin < SectionLength; begin += 2 * Bar)
            for (var i = 0; i < section.Rhythm.Length; i++)
            {
                var at = section.Rhythm[i];
                var isLast = i == section.Rhythm.Length - 1;
                var isHeavy = at % Bar == 0;
                var step = begin == 0 ? section.Steps[i] : -section.Steps[i];
                place = Nearest(place + step, section.Chords[(int)(begin + at) / Bar], isHeavy || isLast);
                if (!isHeavy && !isLast && random.NextDouble() < .2) continue;
                var next = isLast ? 2 * Bar : section.Rhythm[i + 1];
                yield return new(
                    begin + at, Math.Min(next - at + .5, Bar), 12 + MelodyKey(place), isHeavy ? .62f : .52f);
            }
    }

    static IEnumerable<Note> LastChord() =>
        new[] { 0, 7, 16, 24 }.Select((key, index) => new Note(index * .15, Bar, key, .4f));

    static Note Move(Note note, int sections) => note with { Start = note.Start + sections * SectionLength };

    /// <summary>Small random deviations make it sound played by hand.</summary>
    Note Perform(Note note, int home, double beat) => new(
        note.Start * beat + .02 * random.NextDouble(), note.Length * beat, home + note.Key,
        note.Strength * (.88f + .24f * random.NextSingle()));

    /// <summary>Resting notes must be chord tones; others must not lie a semitone above a chord tone.</summary>
    static int Nearest(int place, int chord, bool atRest) =>
        Enumerable.Range(4, 8)
            .Where(other => atRest ? Belongs(MelodyKey(other), chord) : !Belongs(MelodyKey(other) + 11, chord))
            .MinBy(other => Math.Abs(other - place));

    static bool Belongs(int key, int chord) =>
        ((int[])[0, 2, 4]).Any(third => Scale[(chord + third) % Scale.Length] == key % 12);

    static int MelodyKey(int place) => place / FiveNotes.Length * 12 + FiveNotes[place % FiveNotes.Length];

    /// <summary>Negative steps continue the scale below its root.</summary>
    static int KeyOf(int step) =>
        step < 0 ? KeyOf(step + Scale.Length) - 12 : step / Scale.Length * 12 + Scale[step % Scale.Length];

    T Pick<T>(T[] choices) => choices[random.Next(choices.Length)];
}
