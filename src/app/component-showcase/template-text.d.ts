// Examples show their own template: `import source from './x.html' with { loader: 'text' }`.
declare module '*.html' {
  const text: string;
  export default text;
}
