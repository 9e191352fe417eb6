/*
 * Packs a block of 4 by 4 pixels into 64 bits by trying many candidates and keeping the one with
 * the least squared error. For colours, each way of halving the block is tried with two separate
 * colours and with two near ones, and then the whole block with two colours wherever they lie; all
 * candidates compete through Offer. Alpha has a search of its own over table, factor and base.
 * Both number the pixels by PlaceOf, and both results leave through ToBytes.
 */
#include "engine/graphics/block_packer.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace game {

namespace {

using Colour3 = std::array<int, 3>;

// The device counts pixels down the columns.
constexpr int PlaceOf(int index) {
    // Index 1 is the pixel at place 4, and index 4 the one at place 1.
    return index % 4 * 4 + index / 4;
}

int Clamped(int value) {
    return std::clamp(value, 0, 255);
}

class ColourPacker {
public:
    ColourPacker(const BlockPacker::Pixels& pixels, const std::array<int, 3>& weights)
        : pixels(pixels), weights(weights) {}

    uint64_t Pack() {
        for (const bool isFlipped : {false, true}) {
            std::array<int, 8> halves[2];
            int counts[2] = {};
            for (int i = 0; i < 16; ++i) {
                // Unflipped halves are two columns each, flipped ones two rows each. Index 6, in
                // column 1 and row 2, falls into half 0 unflipped and into half 1 flipped.
                const int half = (isFlipped ? i % 4 : i / 4) / 2;
                halves[half][counts[half]++] = i;
            }
            TryApart(halves, isFlipped);
            TryTogether(halves, isFlipped);
        }
        TryTwoColours();
        return best;
    }

private:
    // Half a block: one colour, made darker and brighter in four steps.
    struct Half {
        int error = INT_MAX;
        Colour3 colour;
        int table = 0;
        uint64_t steps = 0;
    };

    static constexpr int shades[8][2] = {{2, 8},   {5, 17},  {9, 29},   {13, 42},
                                         {18, 60}, {24, 80}, {33, 106}, {47, 183}};
    static constexpr int distances[8] = {3, 6, 11, 16, 23, 32, 41, 64};

    int ErrorOf(int index, const Colour3& colour) const {
        const auto& pixel = pixels[PlaceOf(index)];
        int error = 0;
        for (int c = 0; c < 3; ++c) {
            const int off = int(pixel[c]) - colour[c];
            // An int holds the sum over 16 pixels as long as the three weights, none of them
            // negative, add up to no more than 2064.
            error += off * off * weights[c];
        }
        return error;
    }

    // What the device makes of so many bits.
    static int Widen(int value, int bits) { return value << (8 - bits) | value >> (2 * bits - 8); }

    // The nearest of four colours for a pixel; its number goes where the device looks for it.
    int Choose(int index, const Colour3 (&four)[4], uint64_t& steps) const {
        int chosen = 0;
        int least = INT_MAX;
        for (int i = 0; i < 4; ++i) {
            const int error = ErrorOf(index, four[i]);
            // On a tie the lower number stays.
            if (error >= least) continue;
            least = error;
            chosen = i;
        }
        // The two bits of the number stand 16 places apart: number 3 for index 5 sets bits 21 and
        // 5.
        steps |= uint64_t(chosen >> 1) << (16 + index) | uint64_t(chosen & 1) << index;
        return least;
    }

    void TryColour(const std::array<int, 8>& half, const Colour3& colour, int bits, Half& found) const {
        for (int table = 0; table < 8; ++table) {
            Colour3 four[4];
            for (int i = 0; i < 4; ++i) {
                // The low bit of i picks the small or the large shade, the next one the sign:
                // table 0 gives +2, +8, -2 and -8.
                const int shade = shades[table][i & 1] * (i & 2 ? -1 : 1);
                // Widen fills the low bits with the highest ones, so that the greatest value
                // becomes 255: 9 in 4 bits gives 153, 17 in 5 bits gives 140.
                for (int c = 0; c < 3; ++c) four[i][c] = Clamped(Widen(colour[c], bits) + shade);
            }
            int error = 0;
            uint64_t steps = 0;
            // Stops once the best so far can't be beaten. The steps are incomplete then, but the
            // next line drops them with the error.
            for (int i = 0; i < 8 && error < found.error; ++i) error += Choose(half[i], four, steps);
            if (error < found.error) found = {error, colour, table, steps};
        }
    }

    // Near the mean, within a distance of another colour if there is one.
    Half Find(const std::array<int, 8>& half, int bits, const Colour3* near = nullptr) const {
        const int most = (1 << bits) - 1;
        Colour3 mean;
        for (int c = 0; c < 3; ++c) {
            int sum = 0;
            for (const int i : half) sum += pixels[PlaceOf(i)][c];
            // Scales the sum of eight pixels to the range of the bits and rounds: eight times 200
            // in 4 bits is (24000 + 1020) / 2040 = 12.
            mean[c] = (sum * most + 4 * 255) / (8 * 255);
        }
        Half found;
        // Counts in base 3 through the mean and its neighbours, each channel moved by -1, 0 or 1:
        // 5 moves red by 1, green by 0 and blue by -1.
        for (int i = 0; i < 27; ++i) {
            Colour3 colour{mean[0] + i % 3 - 1, mean[1] + i / 3 % 3 - 1, mean[2] + i / 9 - 1};
            for (int c = 0; c < 3; ++c) {
                // The distance has to fit three bits with a sign, -4 to 3. The clamp that follows
                // can't break this, since the near colour lies within the range itself.
                if (near) colour[c] = std::clamp(colour[c], (*near)[c] - 4, (*near)[c] + 3);
                colour[c] = std::clamp(colour[c], 0, most);
            }
            TryColour(half, colour, bits, found);
        }
        return found;
    }

    void Offer(int error, uint64_t block) {
        // On a tie the earlier candidate stays.
        if (error >= least) return;
        least = error;
        best = block;
    }

    static uint64_t Ending(const Half& a, const Half& b, bool isFlipped) {
        // The steps of the halves can be joined because no pixel is in both.
        return uint64_t(a.table) << 37 | uint64_t(b.table) << 34 | uint64_t(isFlipped) << 32 | a.steps |
               b.steps;
    }

    // Each half has a colour of its own, in rough steps.
    void TryApart(const std::array<int, 8> (&halves)[2], bool isFlipped) {
        const Half a = Find(halves[0], 4), b = Find(halves[1], 4);
        uint64_t block = Ending(a, b, isFlipped);
        // Both colours keep 4 bits a channel, side by side: red at 60 and 56, green at 52 and 48,
        // blue at 44 and 40.
        for (int c = 0; c < 3; ++c)
            block |= uint64_t(a.colour[c]) << (60 - c * 8) | uint64_t(b.colour[c]) << (56 - c * 8);
        Offer(a.error + b.error, block);
    }

    // The second colour lies near the first one; steps are finer.
    void TryTogether(const std::array<int, 8> (&halves)[2], bool isFlipped) {
        // The first colour is chosen without regard to the second, which then has to stay near it.
        // Their red sum stays within 0 to 31; one outside would announce two colours instead.
        const Half a = Find(halves[0], 5), b = Find(halves[1], 5, &a.colour);
        // Bit 33 tells this form from TryApart, which leaves it clear.
        uint64_t block = Ending(a, b, isFlipped) | uint64_t(1) << 33;
        for (int c = 0; c < 3; ++c) {
            // The mask keeps a negative distance in three bits: -2 becomes 6.
            block |= uint64_t(a.colour[c]) << (59 - c * 8) | uint64_t((b.colour[c] - a.colour[c]) & 7)
                                                                 << (56 - c * 8);
        }
        Offer(a.error + b.error, block);
    }

    // Two colours that have nothing in common, wherever they are; one of them in three shades.
    void TryTwoColours() {
        // The pixels that are farthest from each other begin, and each gathers what is nearest.
        int ends[2] = {0, 0};
        // Starts below 0 so that even a block of one colour yields a pair.
        int farthest = -1;
        for (int i = 0; i < 16; ++i) {
            for (int j = 0; j < i; ++j) {
                const auto& other = pixels[PlaceOf(j)];
                const int apart = ErrorOf(i, {other[0], other[1], other[2]});
                if (apart <= farthest) continue;
                farthest = apart;
                ends[0] = i;
                ends[1] = j;
            }
        }
        Colour3 means[2];
        for (int k = 0; k < 2; ++k) {
            const auto& end = pixels[PlaceOf(ends[k])];
            means[k] = {end[0], end[1], end[2]};
        }
        for (int round = 0; round < 4; ++round) {
            Colour3 sums[2] = {};
            int counts[2] = {};
            for (int i = 0; i < 16; ++i) {
                // 1 when the pixel is nearer to the second mean; a tie goes to the first.
                const int k = ErrorOf(i, means[1]) < ErrorOf(i, means[0]);
                ++counts[k];
                for (int c = 0; c < 3; ++c) sums[k][c] += pixels[PlaceOf(i)][c];
            }
            for (int k = 0; k < 2; ++k) {
                // A group without pixels keeps its mean, which also avoids a division by 0.
                for (int c = 0; c < 3 && counts[k]; ++c)
                    means[k][c] = (sums[k][c] + counts[k] / 2) / counts[k];
            }
        }
        // Either mean may be the plain colour while the other gets the shades, so both ways are
        // tried.
        for (const int first : {0, 1}) {
            Colour3 one, shaded;
            for (int c = 0; c < 3; ++c) {
                // Rounds to 4 bits: 130 gives (1950 + 127) / 255 = 8.
                one[c] = (means[first][c] * 15 + 127) / 255;
                shaded[c] = (means[1 - first][c] * 15 + 127) / 255;
            }
            // Only the shaded colour is varied; the plain one stays at its rounded mean.
            for (int i = 0; i < 27; ++i) {
                Colour3 moved{shaded[0] + i % 3 - 1, shaded[1] + i / 3 % 3 - 1, shaded[2] + i / 9 - 1};
                for (int& channel : moved) channel = std::clamp(channel, 0, 15);
                TryTwoColours(one, moved);
            }
        }
    }

    void TryTwoColours(const Colour3& one, const Colour3& shaded) {
        for (int d = 0; d < 8; ++d) {
            Colour3 four[4];
            for (int c = 0; c < 3; ++c) {
                const int middle = Widen(shaded[c], 4);
                // The order is part of the format, as Choose writes the place in this array: 0 is
                // the plain colour, 1 the brighter shade, 2 the middle, 3 the darker.
                four[0][c] = Widen(one[c], 4);
                four[1][c] = Clamped(middle + distances[d]);
                four[2][c] = middle;
                four[3][c] = Clamped(middle - distances[d]);
            }
            int error = 0;
            uint64_t block = 0;
            // Measured against the best of all forms so far, so a hopeless candidate ends early.
            for (int i = 0; i < 16 && error < least; ++i) error += Choose(i, four, block);
            if (error >= least) continue;
            // The device knows it by a red that would leave its range: 3 bits above or below are free for that.
            const int high = one[0] >> 2, low = one[0] & 3;
            // Read as a 5-bit red and a signed distance, the sum must leave 0 to 31. Red 11 has
            // high 2 and low 3: the upper bits make it 30 + 3 = 33. Red 4 has high 1 and low 0:
            // bit 58 makes the distance -4, and the sum is -3.
            block |= high + low > 3 ? uint64_t(7) << 61 : uint64_t(1) << 58;
            block |=
                uint64_t(high) << 59 | uint64_t(low) << 56 | uint64_t(one[1]) << 52 | uint64_t(one[2]) << 48;
            block |= uint64_t(shaded[0]) << 44 | uint64_t(shaded[1]) << 40 | uint64_t(shaded[2]) << 36;
            // The number of the distance is split around bit 33, which marks the form: 5 sets bits
            // 35 and 32.
            block |= uint64_t(d >> 1) << 34 | uint64_t(1) << 33 | uint64_t(d & 1) << 32;
            Offer(error, block);
        }
    }

    // Not a copy: the pixels must outlive the packer.
    const BlockPacker::Pixels& pixels;
    const std::array<int, 3> weights;
    int least = INT_MAX;
    uint64_t best = 0;
};

// How far a value is from the base, for each of 16 tables; times a factor.
constexpr int alphaSteps[16][8] = {
    {-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12}, {-2, -5, -8, -13, 1, 4, 7, 12},
    {-2, -4, -6, -13, 1, 3, 5, 12}, {-3, -6, -8, -12, 2, 5, 7, 11},  {-3, -7, -9, -11, 2, 6, 8, 10},
    {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},  {-2, -6, -8, -10, 1, 5, 7, 9},
    {-2, -5, -8, -10, 1, 4, 7, 9},  {-2, -4, -8, -10, 1, 3, 7, 9},   {-2, -5, -7, -10, 1, 4, 6, 9},
    {-3, -4, -7, -10, 2, 3, 6, 9},  {-1, -2, -3, -10, 0, 1, 2, 9},   {-4, -6, -8, -9, 3, 5, 7, 8},
    {-3, -5, -7, -9, 2, 4, 6, 8}};

BlockPacker::Bytes ToBytes(uint64_t block) {
    BlockPacker::Bytes bytes;
    // The highest byte comes first, whatever the byte order of the processor.
    for (int i = 0; i < 8; ++i) bytes[i] = uint8_t(block >> (56 - i * 8));
    return bytes;
}

}  // namespace

BlockPacker::Bytes BlockPacker::PackColours(const Pixels& pixels, const std::array<int, 3>& weights) {
    return ToBytes(ColourPacker(pixels, weights).Pack());
}

BlockPacker::Bytes BlockPacker::PackAlpha(const Pixels& pixels) {
    const auto [low, high] =
        std::minmax_element(pixels.begin(), pixels.end(), [](auto& a, auto& b) { return a[3] < b[3]; });
    const int lowest = (*low)[3], highest = (*high)[3];
    // All alike: a factor of 0 leaves the base.
    uint64_t best = uint64_t(lowest) << 56;
    int least = INT_MAX;
    // With equal alphas no table is tried, and the block that holds only the base stands.
    for (int table = 0; table < 16 && lowest < highest; ++table) {
        const int* const steps = alphaSteps[table];
        // In each table entry 7 is the greatest and entry 3 the least.
        const int span = steps[7] - steps[3];
        // The factor that stretches the table over the range, rounded. For alphas from 40 to 200
        // table 0 spans 29, so (160 + 14) / 29 = 6, and 5 to 7 are tried.
        const int fitting = (highest - lowest + span / 2) / span;
        for (int factor = std::max(fitting - 1, 1); factor <= std::min(fitting + 1, 15); ++factor) {
            // Centres the stretched table on the range: with factor 6 above, (240 + 6) / 2 = 123,
            // which reaches from 33 to 207.
            const int middle = (lowest + highest - (steps[7] + steps[3]) * factor) / 2;
            for (int base = std::max(middle - 4, 0); base <= std::min(middle + 4, 255); ++base) {
                int error = 0;
                uint64_t block = uint64_t(base) << 56 | uint64_t(factor) << 52 | uint64_t(table) << 48;
                for (int i = 0; i < 16 && error < least; ++i) {
                    int nearest = INT_MAX;
                    int chosen = 0;
                    for (int step = 0; step < 8; ++step) {
                        const int off = pixels[PlaceOf(i)][3] - Clamped(base + steps[step] * factor);
                        if (off * off >= nearest) continue;
                        nearest = off * off;
                        chosen = step;
                    }
                    error += nearest;
                    // Three bits for each pixel, the first at 45 and the last at 0, below the 16
                    // bits of base, factor and table.
                    block |= uint64_t(chosen) << (45 - i * 3);
                }
                if (error >= least) continue;
                least = error;
                best = block;
            }
        }
    }
    return ToBytes(best);
}

}  // namespace game
