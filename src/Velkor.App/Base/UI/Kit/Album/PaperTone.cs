namespace Velkor.UI;

/// <summary>What an album is made of, beside the words and lines on it, which are in the theme of paper.</summary>
static class PaperTone
{
    public static readonly Color Lit = Color.Parse("#F0E6D5"), Dark = Color.Parse("#D6C8B1"), Print = Color.Parse("#B6A483"), Stock = Color.Parse("#F6F1E7"),
        Hole = Color.Parse("#2A2A2E"), Metal = Color.Parse("#F4F5F7"), DarkMetal = Color.Parse("#7C828C");
}
