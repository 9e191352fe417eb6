"""Colours as files name them: '#RRGGBB', or with two more digits for how much covers."""


def darker(colour, share=0.68):
    """Or brighter, with a share above 1."""
    return '#' + ''.join('%02X' % min(round(int(colour[i:i + 2], 16) * share), 255) for i in (1, 3, 5))


def blend(a, b, share):
    """A colour between two."""
    if len(a) != len(b):
        a, b = (colour + 'FF' * (len(colour) == 7) for colour in (a, b))
    share = min(max(share, 0), 1)
    return '#' + ''.join('%02X' % round(int(a[i:i + 2], 16) * (1 - share) + int(b[i:i + 2], 16) * share) for i in range(1, len(a), 2))
