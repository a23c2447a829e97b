namespace Velkor.Backend.Pictures;

/// <summary>Something that the content host can send and that has not been made yet.</summary>
internal interface IDrawing
{
    string ContentType { get; }

    byte[] Encode();
}
