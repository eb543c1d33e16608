// Puts the code with which nearly every visit begins into the main file, though routes and modals ask for it by
// `import()`: one file arrives sooner and compresses far better than thirty small ones.
import '~/auth/modal/auth-modal-component';
import '~/overview/first-screen';
