namespace Velmora.Engine;

/// <summary>A picture that is decoded as it is read, a few rows at a time: between them a frame may go first.</summary>
internal sealed class PatientStream(Stream encoded) : Stream
{
    public override bool CanRead => true;

    public override bool CanSeek => true;

    public override bool CanWrite => false;

    public override long Length => encoded.Length;

    public override long Position
    {
        get => encoded.Position;
        set => encoded.Position = value;
    }

    public override int Read(byte[] buffer, int offset, int count)
    {
        SpareThreads.Pause();
        return encoded.Read(buffer, offset, count);
    }

    public override long Seek(long offset, SeekOrigin origin) => encoded.Seek(offset, origin);

    public override void SetLength(long value) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override void Flush()
    {
    }

    protected override void Dispose(bool disposing)
    {
        encoded.Dispose();
        base.Dispose(disposing);
    }
}
