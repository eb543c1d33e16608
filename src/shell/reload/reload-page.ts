import { Component } from '@angular/core';

/** An empty page on the way to another one, which is then made anew. */
@Component({ selector: 'app-reload-page', template: '' })
export class ReloadPage {}
