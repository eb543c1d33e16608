/** The report is made for paper, so it is light in both looks. */
export const REPORT_STYLES = `
  :root { color-scheme: light; background: #fff; }
  body { max-width: 760px; margin: 0 auto; padding: 48px; color: #1d2125; overflow-wrap: anywhere;
    font: 350 14px/1.5 'Inter Variable', Inter, Arial, sans-serif; }
  header { display: flex; flex-wrap: wrap; align-items: center; gap: 12px 24px; }
  h1, h2, h3 { font-weight: 700; letter-spacing: -0.015em; break-after: avoid; }
  h1 { margin: 0; font-size: 26px; }
  h2 { margin: 20px 0 6px; font-size: 19px; }
  h3 { margin: 20px 0 6px; font-size: 15px; }
  p { margin: 4px 0; }
  b { font-weight: 650; }
  hr { margin: 24px 0; border: 0; border-top: 1px solid #d9dde1; }
  button { margin-left: auto; padding: 8px 0; border: 0; background: none; color: #086a5e; font: inherit;
    font-weight: 600; text-decoration: underline; cursor: pointer; }
  .logo + h1 { margin-left: auto; }
  .row { display: flex; align-items: center; gap: 8px; }
  .row > img { flex: none; width: 18px; height: 18px; }
  .entry { margin: 10px 0; white-space: pre-line; break-inside: avoid; }
  .option { margin-left: 26px; }
  figure { width: 400px; max-width: 100%; margin: 12px 0; overflow: hidden; border-radius: 6px; break-inside: avoid; }
  figure > img { display: block; width: 100%; height: auto; }
  figcaption { padding: 4px 12px; background: #1d2125; color: #fff; font-size: 12px; print-color-adjust: exact; }
  .no-map { display: grid; place-content: center; box-sizing: border-box; height: 300px; padding: 24px;
    background: #eef1f3; color: #56616b; text-align: center; }
  @media screen and (max-width: 800px) {
    body { padding: 20px; }
    h1 { margin-left: auto; }
    button { flex-basis: 100%; order: 1; text-align: left; }
  }
  @media print {
    body { padding: 0; }
    h1 { margin-left: auto; }
    button { display: none; }
  }
  @page { margin: 20mm; }
`;
