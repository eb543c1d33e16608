const drawing = (sky: string, hills: string) => `
<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="900" viewBox="0 0 400 300">
  <path fill="${sky}" d="M0 0h400v300H0z"/>
  <circle cx="316" cy="62" r="26" fill="#f6d98a"/>
  <path fill="${hills}" d="M0 214q100-46 210-14t190-10v110H0z"/>
  <path fill="#f4efe6" d="M132 150h136v92H132z"/>
  <path fill="#b5604b" d="M118 156 200 92l82 64z"/>
  <path fill="#3f5e6b" d="M184 186h32v56h-32zM148 172h24v24h-24zM228 172h24v24h-24z"/>
</svg>`;

/** Photos for the examples that need no server: a house by day, in the evening and at night. */
export const SAMPLE_PICTURES = [
  ['#a9d6e5', '#7fb69a'],
  ['#e8b298', '#8a7f8d'],
  ['#2f4858', '#33584f'],
].map(([sky = '', hills = '']) => `data:image/svg+xml,${encodeURIComponent(drawing(sky, hills))}`);
