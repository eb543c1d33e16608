const drawing = `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 300">
  <path fill="#a9d6e5" d="M0 0h300v300H0z"/>
  <circle cx="236" cy="62" r="26" fill="#f6d98a"/>
  <path fill="#7fb69a" d="M0 214q80-46 160-14t140-10v110H0z"/>
  <path fill="#f4efe6" d="M82 150h136v92H82z"/>
  <path fill="#b5604b" d="M68 156 150 92l82 64z"/>
  <path fill="#3f5e6b" d="M134 186h32v56h-32zM98 172h24v24H98zM178 172h24v24h-24z"/>
</svg>`;

/** A photo for the examples that needs no server. */
export const SAMPLE_PICTURE = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
