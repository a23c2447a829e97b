namespace Velkor.Backend.Worlds;

/// <summary>What a crest shows.</summary>
public enum Emblem
{
    Star, Crown, Anchor, Bolt, Wave, Sun, Peak, Comet, Flame, Tower, Key, Wing, Leaf, Moon, Hammer, Trident,
    Compass, Wolf, Fox, Owl, Bull, Stag, Falcon, Bear, Moth, Blossom, Lantern, Shell,
}
