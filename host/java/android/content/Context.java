package android.content;

/** Stands for the phone's application where a signature asks for it. */
public class Context {}
