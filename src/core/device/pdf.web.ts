/** Opens the browser's own print window, which offers a PDF too. Nobody learns what became of it. */
export async function savePdf(html: string, name: string): Promise<string | undefined> {
  const frame = document.createElement('iframe');
  Object.assign(frame, { title: name, srcdoc: html });
  Object.assign(frame.style, { position: 'fixed', left: '-2000px', width: '800px', height: '1100px' });
  // it is loaded with its pictures
  const page = await new Promise<Window>((done) => {
    frame.onload = () => done(frame.contentWindow!);
    document.body.append(frame);
  });
  page.onafterprint = () => frame.remove();
  page.print();
  return undefined;
}
