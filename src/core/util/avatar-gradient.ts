const COLORS: Record<string, [string, string]> = {
  A: ['#373b44', '#4286f4'],
  B: ['#b92b27', '#1565c0'],
  C: ['#1f4037', '#99f2c8'],
  D: ['#8e2de2', '#4a00e0'],
  E: ['#009fff', '#ec2f4b'],
  F: ['#da4453', '#89216b'],
  G: ['#d66d75', '#e29587'],
  H: ['#4568dc', '#b06ab3'],
  I: ['#000046', '#1cb5e0'],
  J: ['#283c86', '#45a247'],
  K: ['#4e54c8', '#8f94fb'],
  L: ['#0575e6', '#021b79'],
  M: ['#3494e6', '#ec6ead'],
  N: ['#2196f3', '#f44336'],
  O: ['#4da0b0', '#d39d38'],
  P: ['#8e0e00', '#1f1c18'],
  Q: ['#360033', '#0b8793'],
  R: ['#556270', '#ff6b6b'],
  S: ['#4b6cb7', '#182848'],
  T: ['#c04848', '#480048'],
  U: ['#134e5e', '#71b280'],
  V: ['#ff512f', '#f09819'],
  W: ['#348f50', '#56b4d3'],
  X: ['#314755', '#26a0da'],
  Y: ['#536976', '#292e49'],
  Z: ['#1488cc', '#2b32b2'],
};
const DEFAULT = COLORS['A'] as [string, string];

/** The background of an avatar, by the first letter of the name. */
export function getAvatarGradient(name: string): string {
  const [first, second] = COLORS[name.charAt(0).toUpperCase()] ?? DEFAULT;
  return `linear-gradient(135deg, ${first} 0%, ${second} 100%)`;
}
