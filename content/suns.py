"""Where the sun stands over each level, and how it shines. The sky and the mountains are painted in its light as well."""

SANDSTONE = {'angles': (46, 38, 0), 'colour': '#FFE6C0', 'intensity': 2.0}
HARBOUR = {'angles': (31, -50, 0), 'colour': '#FFC88C', 'intensity': 2.6}
GLACIER = {'angles': (25, 22, 0), 'colour': '#FFE5C4', 'intensity': 2.5}
