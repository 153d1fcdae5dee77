type RangeMatrixProps = {
  /** From the top left cell, row by row. */
  opacities: number[];
  ink: string;
  x: number;
  y: number;
  /** The side of a cell, and how far its square stays away from the edge. */
  cell: number;
  gap: number;
};

/** Nine squares that stand for a range of hands. */
export const RangeMatrix = ({ opacities, ink, x, y, cell, gap }: RangeMatrixProps) =>
  opacities.map((opacity, index) => {
    const [column, row] = [index % 3, Math.floor(index / 3)];
    return (
      <rect
        key={`${column} ${row}`}
        x={x + column * cell + gap}
        y={y + row * cell + gap}
        width={cell - 2 * gap}
        height={cell - 2 * gap}
        rx={cell / 9}
        fill={ink}
        opacity={opacity}
      />
    );
  });
