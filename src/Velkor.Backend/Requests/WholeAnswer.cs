namespace Velkor.Backend.Requests;

/// <summary>For routes whose clients look for members beside "data": these stand next to "status". One called Data may be among them.</summary>
internal sealed record WholeAnswer(object Members)
{
    public byte[] Write()
    {
        var answer = Wire.Read(Members);
        answer["status"] = 200;
        return Wire.Write(answer);
    }
}
