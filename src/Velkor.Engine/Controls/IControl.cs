namespace Velkor.Engine;

public enum Role { Button, Toggle, Radio, Slider, Scrollbar, TextField, List, ListRow, Tab, Link, Image, Heading, Text, Progress, Dialog, Group }

/// <summary>What a control says of itself to those who cannot see it: assistive programs and tests.</summary>
public interface IControl
{
    Role Role { get; }

    /// <summary>What the control is called, usually the text on it.</summary>
    string Label { get; }

    /// <summary>Its state in words or numbers: "on", "40 %", the typed text.</summary>
    string Value { get; }

    /// <summary>Whether it reacts now.</summary>
    bool IsInteractable { get; }

    /// <summary>Does what a click would do.</summary>
    void Act();
}

/// <summary>Something that people read: controls are called by what is written on them.</summary>
public interface IWritten { string PlainText { get; } }
