namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <param name="Start">Seconds from the beginning of the piece.</param>
/// <param name="Length">Seconds until the key is let go.</param>
/// <param name="Key">60 is the middle C, each step a semitone.</param>
/// <param name="Strength">From 0 to 1.</param>
readonly record struct Note(double Start, double Length, int Key, float Strength);

/// <summary>
/// Writes calm little pieces for piano. A melody on the five notes that never clash floats over broken chords; it says
/// something twice, something else, and the first thing again.
/// </summary>
sealed class Composer(Random random)
{
    const int BeatsInBar = 4;

    static readonly int[] Scale = [0, 2, 4, 5, 7, 9, 11], FiveNotes = [0, 2, 4, 7, 9];

    /// <summary>Lowest key note of each piece: F, G, A, B flat or C.</summary>
    static readonly int[] Tonics = [41, 43, 45, 46, 48];

    /// <summary>A chord for each bar, by the step of the scale it stands on.</summary>
    static readonly int[][] Chords = [[0, 5, 3, 4], [0, 4, 5, 3], [0, 2, 3, 4], [5, 3, 0, 4], [3, 0, 1, 4], [0, 3, 5, 4]];

    /// <summary>When notes of the melody begin, in beats of two bars. The rest is for listening.</summary>
    static readonly double[][] Rhythms =
        [[0, 1.5, 2, 4], [0, 1, 2, 3, 4], [0, 2, 3, 4], [1, 2, 3, 4], [0, 3, 4, 6], [.5, 1, 2, 4, 5.5], [0, 1.5, 3, 4, 6]];

    /// <summary>When notes of the broken chord begin, and which: 0 the root, 1 the fifth, 2 the third above.</summary>
    static readonly (double Beat, int Tone)[][] Figures =
    [
        [(0, 0), (1, 1), (2, 2), (3, 1)],
        [(0, 0), (1, 1), (2, 2)],
        [(0, 0), (.5, 1), (1, 2), (2.5, 1)],
        [(0, 0), (0, 1), (2, 2)],
    ];

    sealed record Section(int[] Chords, double[] Rhythm, int[] Steps, (double Beat, int Tone)[] Figure);

    public List<Note> Compose()
    {
        var (tonic, beat) = (Pick(Tonics), 60 / (56 + 12 * random.NextDouble()));
        var (first, other) = (Invent(), Invent());
        var notes = new List<Note>();
        var bar = 0;
        foreach (var section in new[] { first, first, other, first })
        {
            Accompany(section, tonic, beat, bar, notes);
            Sing(section, tonic, beat, bar, notes);
            bar += section.Chords.Length;
        }
        foreach (var (delay, key) in ((double, int)[])[(0, tonic), (.12, tonic + 7), (.26, tonic + 16), (.45, tonic + 24)])
            notes.Add(new(bar * BeatsInBar * beat + delay, 4.5, key, .4f));
        return [.. notes.Select(Humanise).OrderBy(note => note.Start)];
    }

    Section Invent()
    {
        var rhythm = Pick(Rhythms);
        return new(Pick(Chords), rhythm, [.. rhythm.Select(_ => Pick([-2, -1, -1, 1, 1, 2]))], Pick(Figures));
    }

    static void Accompany(Section section, int tonic, double beat, int bar, List<Note> notes)
    {
        foreach (var chord in section.Chords)
        {
            var begin = bar++ * BeatsInBar;
            var root = chord > 3 ? chord - 7 : chord;
            foreach (var (at, tone) in section.Figure)
                notes.Add(new((begin + at) * beat, (BeatsInBar - at + .3) * beat, KeyOf(tonic, root + tone switch { 0 => 0, 1 => 4, _ => 9 }),
                    tone == 0 ? .42f : .3f));
        }
    }

    /// <summary>
    /// Two bars ask, two bars answer in the same rhythm and come to rest. Each time some of the light notes are left out.
    /// </summary>
    void Sing(Section section, int tonic, double beat, int bar, List<Note> notes)
    {
        var place = 7;
        for (var phrase = 0; phrase < section.Chords.Length / 2; phrase++)
            for (var i = 0; i < section.Rhythm.Length; i++)
            {
                var (at, isLast) = (section.Rhythm[i], i == section.Rhythm.Length - 1);
                var isHeavy = at % BeatsInBar == 0;
                var chord = section.Chords[phrase * 2 + (int)at / BeatsInBar];
                place = Nearest(place + (phrase == 0 ? section.Steps[i] : -section.Steps[i]), chord, isHeavy || isLast);
                if (!isHeavy && !isLast && random.NextDouble() < .2) continue;
                var next = isLast ? 2 * BeatsInBar : section.Rhythm[i + 1];
                notes.Add(new(((bar + phrase * 2) * BeatsInBar + at) * beat, Math.Min(next - at + .5, 4) * beat,
                    tonic + 12 + MelodyKey(place), isHeavy ? .62f : .52f));
            }
    }

    /// <summary>Notes at rest belong to the chord; others only mustn't rub against it from a semitone above.</summary>
    static int Nearest(int place, int chord, bool atRest) =>
        Enumerable.Range(4, 8)
            .Where(other => atRest ? Belongs(MelodyKey(other), chord) : !Belongs(MelodyKey(other) + 11, chord))
            .MinBy(other => Math.Abs(other - place));

    static bool Belongs(int key, int chord) => ((int[])[0, 2, 4]).Any(third => Scale[(chord + third) % 7] == key % 12);

    static int MelodyKey(int place) => place / 5 * 12 + FiveNotes[place % 5];

    static int KeyOf(int tonic, int step) =>
        tonic + (int)Math.Floor(step / 7d) * 12 + Scale[(step % 7 + 7) % 7];

    Note Humanise(Note note) => note with
    {
        Start = note.Start + .02 * random.NextDouble(),
        Strength = note.Strength * (.88f + .24f * random.NextSingle()),
    };

    T Pick<T>(T[] choices) => choices[random.Next(choices.Length)];
}
